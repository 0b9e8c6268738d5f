#pragma once

#include <string>

#include "core/Log.h"

/// What is wrong in one source. The first mistake is logged with its place; the rest mostly follow from it.
class Mistakes {
public:
    explicit Mistakes(std::string fileName) : m_fileName(std::move(fileName)) {}

    void add(int line, const std::string& mistake) {
        if (!m_any) eng::logError("%s:%d: %s", m_fileName.c_str(), line, mistake.c_str());
        m_any = true;
    }
    bool any() const { return m_any; }
    const std::string& fileName() const { return m_fileName; }

private:
    std::string m_fileName;
    bool m_any = false;
};
