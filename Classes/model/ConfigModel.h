#pragma once

#include "core/Dictionary.h"
#include "core/Values.h"
#include "model/Model.h"
#include "utils/CSVDecoder.h"

/// The game constants, by name.
class ConfigModel : public Model {
public:
    bool init() override;
    void loadGameConfig(const std::vector<TableRow>& rows);
    /// An unknown constant is an empty text, which reads as 0.
    eng::String* getConfigByKey(std::string_view key) const;
    void setConfigByKey(std::string_view key, std::string_view value);

private:
    eng::Dictionary m_constants;
};

// A game constant in one call; an unknown one is 0 or empty.
int configInt(std::string_view key);
uint32_t configUnsigned(std::string_view key);
float configFloat(std::string_view key);
std::string configText(std::string_view key);
