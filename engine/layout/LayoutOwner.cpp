#include "layout/LayoutOwner.h"

#include <charconv>
#include <typeindex>
#include <unordered_map>

#include "core/Log.h"
#include "scene/Node.h"

namespace eng {

int LayoutMember::indexOf(std::string_view name) const {
    if (!name.starts_with(m_name)) return -1;
    name.remove_prefix(m_name.size());
    if (!m_count) return name.empty() ? 0 : -1;
    int number = 0;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    bool fits = error == std::errc() && end == name.data() + name.size() && number >= m_first &&
                size_t(number - m_first) < m_count;
    return fits ? number - m_first : -1;
}

LayoutMembers LayoutMembers::with(std::initializer_list<LayoutMember> more) && {
    m_members.insert(m_members.end(), more.begin(), more.end());
    return std::move(*this);
}

bool LayoutMembers::bind(Object* owner, std::string_view name, Object* value) const {
    for (const LayoutMember& member : m_members) {
        int index = member.m_bind ? member.indexOf(name) : -1;
        if (index < 0) continue;
        member.m_known = true;
        if (!member.m_bind(member, owner, value, size_t(index)))
            assertion("layout member of the wrong kind: " + std::string(name), member.m_place);
        return true;
    }
    return false;
}

SenderCallback LayoutMembers::resolve(Object* owner, std::string_view name) const {
    for (const LayoutMember& member : m_members) {
        if (!member.m_resolve || member.m_name != name) continue;
        member.m_known = true;
        return member.m_resolve(member, owner);
    }
    return {};
}

void LayoutMembers::reportMissing() const {
    for (const LayoutMember& member : m_members)
        if (!std::exchange(member.m_known, true))
            log("%s:%u: the layout has no %s", member.m_place.file_name(), member.m_place.line(),
                std::string(member.m_name).c_str());
}

bool LayoutOwner::assignMember(Object* target, std::string_view name, Node* node) {
    return isSelf(target) && members().bind(target, name, node);
}

bool LayoutOwner::assignCustomProperty(Object* target, std::string_view name, Object* value) {
    return isSelf(target) && members().bind(target, name, value);
}

SenderCallback LayoutOwner::resolveMenuCallback(Object* target, std::string_view name) {
    return isSelf(target) ? members().resolve(target, name) : SenderCallback();
}

bool LayoutOwner::isSelf(Object* target) const {
    return dynamic_cast<const void*>(this) == dynamic_cast<const void*>(target);
}

const LayoutMembers& LayoutOwner::members() {
    static std::unordered_map<std::type_index, LayoutMembers> lists;
    if (!m_members) {
        auto found = lists.find(typeid(*this));
        if (found == lists.end()) found = lists.emplace(typeid(*this), layoutMembers()).first;
        m_members = &found->second;
    }
    return *m_members;
}

}  // namespace eng
