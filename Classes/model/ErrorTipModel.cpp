/*
 * Reads the texts for error codes from a table and shows them as messages through BaseTips.
 */
#include "model/ErrorTipModel.h"

#include "managers/TipsManager.h"
#include "utils/CSVDecoder.h"

bool ErrorTipModel::init() {
    for (auto& row : CSVDecoder::create("data/errorcode/error_tips")->getData())
        m_tips.insert_or_assign(row[0], row[1].text());
    return Model::init();
}

std::string ErrorTipModel::getErrorTip(std::string_view code) const {
    // The map compares with std::less<>, so no string is built for the search.
    auto found = m_tips.find(code);
    return found == m_tips.end() ? "" : found->second;
}

void ErrorTipModel::showErrorTips(std::string_view code) const {
    BaseTips::error(getErrorTip(code));
}
