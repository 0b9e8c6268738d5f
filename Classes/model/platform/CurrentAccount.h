#pragma once

#include <string>

enum LoginType : int { kLoginOther, kLoginGuest, kLoginFacebook, kLoginGoogle };

namespace platform {

/// The account with which this device logs in. It lives in the settings, its secrets in protected form; the
/// functions here take and give them plain.
struct CurrentAccount {
    static LoginType type(LoginType whenUnset = kLoginOther);
    static void setType(LoginType type);
    /// Forgets name and password, unless the account is a guest already. The id stays: it may be a guest's.
    static void becomeGuest();
    static std::string name();
    static void setName(const std::string& name);
    static std::string password();
    static void setPassword(const std::string& password);
    /// The account's id on the account server.
    static std::string platId();
    static void setPlatId(const std::string& id);
    /// The id of a guest who is about to be bound.
    static std::string pendingGuest();
    static void setPendingGuest(const std::string& id);
    /// That of one beside whom the player has tapped on "delete".
    static std::string unwantedGuest();
    static void setUnwantedGuest(const std::string& id);

    /// What a social network has told of the account.
    static std::string email();
    static void setEmail(const std::string& email);
    static std::string uniqueId();
    static void setUniqueId(const std::string& id);
    static std::string businessToken();
    static void setBusinessToken(const std::string& token);

    /// The account server's proof of a user's login, as a piece of a query.
    static std::string tokenQuery(const std::string& userId);
    static void setTokenQuery(const std::string& userId, const std::string& query);

    /// Writes the changes to the device at once.
    static void flush();
};

}  // namespace platform
