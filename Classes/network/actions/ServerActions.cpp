/*
 * Builds request addresses and the small keyed objects used inside parameters.
 */
#include "network/actions/ServerActions.h"

#include "core/Format.h"
#include "utils/SystemUtil.h"

std::string ServerActions::actionURL(const std::string& server, const std::string& module,
                                     const std::string& action, const std::string& params) {
    // Only params is encoded, because the quotes and braces of JSON do not belong in a query.
    return eng::format("%s/interface.php?s=%s&m=%s&a=%s&v=%s&sys=android", server, module, action,
                       urlEncode(params), SystemUtil::getVersion());
}

Json::Value ServerActions::numbered(uint32_t key, const Json::Value& value) {
    Json::Value object;
    // The key must be text: an integer index would make this an array.
    object[std::to_string(key)] = value;
    return object;
}
