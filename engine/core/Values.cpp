/*
 * Leaves the reading of numbers to the functions of Text, and compares text objects by content
 * instead of by identity.
 */
#include "core/Values.h"

#include "core/Text.h"

namespace eng {

int String::intValue() const {
    return int(toInteger(m_text));
}
unsigned String::uintValue() const {
    return unsigned(toInteger(m_text));
}
float String::floatValue() const {
    return toFloat(m_text);
}

bool String::isEqual(const Object* other) const {
    auto text = as<const String>(other);
    return text && text->m_text == m_text;
}

}  // namespace eng
