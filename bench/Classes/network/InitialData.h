// What the server sends after the login, for accounts of any size.
#pragma once

#include <json/value.h>

#include <string>

class HttpHandler;

/// How much of each an account owns.
struct Belongings {
    int warriors, pieces, stacks;
};
inline constexpr Belongings kOldAccount{500, 2000, 1000};
/// The ids of the warriors, of the kinds of equipment and of the items all count from 1.
constexpr int kEquipKinds = 80;

std::string joined(int count, const char* separator, auto element) {
    std::string text;
    for (int i = 1; i <= count; ++i) text += (i > 1 ? separator : "") + element(i);
    return text;
}

std::string initialData(const Belongings& owned);
/// Empties the models and hands them the parsed answer.
void takeInitialData(HttpHandler* handler, const Json::Value& answer);
