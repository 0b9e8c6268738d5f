#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Ref.h"

namespace eng {

/// A plain value as an object, for handlers and containers; handlers tell the kinds apart with `as`.
template <class T>
class Value : public Object {
public:
    Value() = default;
    explicit Value(T value) : m_value(value) {}
    T get() const { return m_value; }

private:
    T m_value{};
};

class Integer : public Value<int32_t> {
public:
    using Value::Value;
    static Integer* create(int32_t value) { return make<Integer>(value); }
    uint32_t getUnsigned() const { return uint32_t(get()); }
};

class Float : public Value<float> {
public:
    using Value::Value;
    static Float* create(float value) { return make<Float>(value); }
};

class Bool : public Value<bool> {
public:
    using Value::Value;
    static Bool* create(bool value) { return make<Bool>(value); }
};

/// A text as an object. Read as a number, its leading digits count and none gives 0.
class String : public Object {
public:
    String() = default;
    explicit String(std::string text) : m_text(std::move(text)) {}
    static String* create(std::string_view text) { return make<String>(std::string(text)); }

    const std::string& get() const { return m_text; }
    const char* c_str() const { return m_text.c_str(); }
    int intValue() const;
    unsigned uintValue() const;
    float floatValue() const;
    bool isEqual(const Object* other) const override;
    String* copy() const override { return create(m_text); }

private:
    std::string m_text;
};

/// A block of bytes as an object.
class Data : public Object {
public:
    Data() = default;
    explicit Data(std::vector<uint8_t> bytes) : m_bytes(std::move(bytes)) {}
    static Data* create(std::vector<uint8_t> bytes) { return make<Data>(std::move(bytes)); }

    const std::vector<uint8_t>& bytes() const { return m_bytes; }
    size_t size() const { return m_bytes.size(); }
    std::string_view text() const { return {reinterpret_cast<const char*>(m_bytes.data()), m_bytes.size()}; }

private:
    std::vector<uint8_t> m_bytes;
};

}  // namespace eng
