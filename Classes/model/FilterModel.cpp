#include "model/FilterModel.h"

#include "utils/CSVDecoder.h"

bool FilterModel::init() {
    parseFilterData("data/filter");
    return Model::init();
}

void FilterModel::parseFilterData(std::string_view table) {
    // A word of nothing but asterisks would be found in its own mask without end.
    for (auto& row : CSVDecoder::create(table)->getData())
        if (row[0].find_first_not_of('*') != std::string_view::npos) m_words.push_back(row[0].text());
}

std::string FilterModel::filter(std::string text) const {
    for (auto& word : m_words)
        for (size_t at; (at = text.find(word)) != text.npos;) text.replace(at, word.size(), "**");
    return text;
}
