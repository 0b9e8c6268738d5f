/*
 * Keeps the current account as separate entries of the shared settings and caches nothing here.
 * The password, the business token and the token queries pass through protectText and revealText;
 * the name, the ids and the email are stored as given. Setters do not flush, so a caller can
 * change several entries and then call flush once; becomeGuest does this itself.
 */
#include "model/platform/CurrentAccount.h"

#include "files/Settings.h"
#include "utils/Secret.h"

namespace platform {

namespace {

eng::Settings& settings() {
    return eng::Settings::shared();
}

// Only for keys written by setSecret, since revealText expects the protected form.
std::string getSecret(std::string_view key) {
    return revealText(settings().getText(key));
}

void setSecret(std::string_view key, const std::string& plain) {
    settings().setText(key, protectText(plain));
}

}  // namespace

// The number of the enumerator is what is stored, 1 for kLoginGuest, so the order of LoginType
// must not change.
LoginType CurrentAccount::type(LoginType whenUnset) {
    return LoginType(settings().getInt("KEY_LOGIN_TYPE", whenUnset));
}

void CurrentAccount::setType(LoginType type) {
    settings().setInt("KEY_LOGIN_TYPE", type);
}

void CurrentAccount::becomeGuest() {
    // Without this check a guest would lose their own name and password.
    if (type() == kLoginGuest) return;
    setType(kLoginGuest);
    setName("");
    setPassword("");
    flush();
}

std::string CurrentAccount::name() {
    return settings().getText("KEY_USER_NAME");
}

void CurrentAccount::setName(const std::string& name) {
    settings().setText("KEY_USER_NAME", name);
}

std::string CurrentAccount::password() {
    return getSecret("KEY_PASSWORD");
}

void CurrentAccount::setPassword(const std::string& password) {
    setSecret("KEY_PASSWORD", password);
}

std::string CurrentAccount::platId() {
    return settings().getText("KEY_USER_PLATID");
}

void CurrentAccount::setPlatId(const std::string& id) {
    settings().setText("KEY_USER_PLATID", id);
}

std::string CurrentAccount::pendingGuest() {
    return settings().getText("KEY_GUESS_USER_NAME");
}

void CurrentAccount::setPendingGuest(const std::string& id) {
    settings().setText("KEY_GUESS_USER_NAME", id);
}

std::string CurrentAccount::unwantedGuest() {
    return settings().getText("KEY_UNWANTED_GUESS");
}

void CurrentAccount::setUnwantedGuest(const std::string& id) {
    settings().setText("KEY_UNWANTED_GUESS", id);
}

std::string CurrentAccount::email() {
    return settings().getText("KEY_USER_EMAIL");
}

void CurrentAccount::setEmail(const std::string& email) {
    settings().setText("KEY_USER_EMAIL", email);
}

std::string CurrentAccount::uniqueId() {
    return settings().getText("KEY_USER_UNIQUEID");
}

void CurrentAccount::setUniqueId(const std::string& id) {
    settings().setText("KEY_USER_UNIQUEID", id);
}

std::string CurrentAccount::businessToken() {
    return getSecret("KEY_BUSINESS_TOKEN");
}

void CurrentAccount::setBusinessToken(const std::string& token) {
    setSecret("KEY_BUSINESS_TOKEN", token);
}

// One entry per user: id 42 uses "KEY_TOKKEN_42". The spelling is part of the stored key, and
// changing it would orphan saved entries.
std::string CurrentAccount::tokenQuery(const std::string& userId) {
    return getSecret("KEY_TOKKEN_" + userId);
}

void CurrentAccount::setTokenQuery(const std::string& userId, const std::string& query) {
    setSecret("KEY_TOKKEN_" + userId, query);
}

void CurrentAccount::flush() {
    settings().flush();
}

}  // namespace platform
