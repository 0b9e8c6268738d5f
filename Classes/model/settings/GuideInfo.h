/*
 * Holds one help entry, taking its title from the first column of a table row and its text from
 * the second.
 */
#pragma once

#include <string>

#include "model/ValueObjcet.h"

namespace settings {

/// An entry of the help.
class GuideInfo : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_title = row[0].text();
        m_info = row[1].text();
    }
    const std::string& getTitle() const { return m_title; }
    const std::string& getInfo() const { return m_info; }

private:
    std::string m_title, m_info;
};

}  // namespace settings
