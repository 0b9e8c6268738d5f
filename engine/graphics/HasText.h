#pragma once

#include <string>
#include <string_view>

namespace eng {

/// What every label has: a text.
class HasText {
public:
    virtual ~HasText() = default;
    virtual void setString(std::string_view text) = 0;
    virtual const std::string& getString() const = 0;
};

}  // namespace eng
