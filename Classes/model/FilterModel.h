#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "model/Model.h"

/// Masks the forbidden words in what players write.
class FilterModel : public Model {
public:
    bool init() override;
    /// The text with "**" for each such word, also inside longer ones. Case matters.
    std::string filter(std::string text) const;

private:
    void parseFilterData(std::string_view table);

    std::vector<std::string> m_words;
};
