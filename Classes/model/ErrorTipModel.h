#pragma once

#include <map>
#include <string>

#include "model/Model.h"

/// The texts for the error codes of the server.
class ErrorTipModel : public Model {
public:
    bool init() override;
    /// Empty for an unknown code.
    std::string getErrorTip(std::string_view code) const;
    void showErrorTips(std::string_view code) const;

private:
    std::map<std::string, std::string, std::less<>> m_tips;
};
