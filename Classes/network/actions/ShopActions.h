/*
 * Sends requests for the player's items, the shop, card draws and payment orders, each through
 * send with its parameters as a JSON object. Answers update the models when save is set and then
 * reach the callback.
 */
#pragma once

#include "network/actions/ServerActions.h"

namespace card {
// This opaque declaration is enough to pass the type by value without its header. It fixes the
// underlying type as int, so the full definition must agree.
enum class CardType;
}

/// Items, the shop, card draws and recharging.
class ShopActions : public virtual ServerActions {
public:
    void getItems(Answer answer = {}, bool save = true) { send("Item", "getItems", {}, answer, save); }
    void getItem(unsigned id, Answer answer = {}, bool save = true) {
        send("Item", "getItem", {{"id", id}}, answer, save);
    }
    /// The name is for items that rename the player; null for others.
    void useItem(unsigned id, const char* newName, Answer answer = {}, bool save = true, unsigned num = 1) {
        send("Item", "useItem", {{"id", id}, {"newName", newName}, {"num", num}, {"noSort", 1}}, answer,
             save);
    }
    // A short form with the count before the name: useItem(5, 3, nullptr) becomes useItem(5,
    // nullptr, {}, true, 3). It always saves the data and has no callback.
    void useItem(unsigned id, unsigned num, const char* newName) { useItem(id, newName, {}, true, num); }

    void getProducts(Answer answer = {}, bool save = true) { send("Mall", "get", {}, answer, save); }
    void buyProduct(unsigned id, unsigned num, Answer answer = {}, bool save = true) {
        send("Mall", "buy", {{"id", id}, {"num", num}}, answer, save);
    }
    void buyPow(unsigned num, Answer answer = {}, bool save = true) {
        send("Mall", "buyPow", {{"num", num}}, answer, save);
    }

    void getCardInfo(Answer answer = {}, bool save = true) { send("Card", "get", {}, answer, save); }
    void exchageSoulUseItem(unsigned wid, Answer answer = {}, bool save = true) {
        send("Card", "useSoulToken", {{"wid", wid}}, answer, save);
    }
    void drawCard(card::CardType type, bool cost, Answer answer = {}, bool save = true) {
        send("Card", "draw", {{"type", type}, {"cost", cost}}, answer, save);
    }

    // The caller picks the action, so the name that answer handlers see varies with it: action "x"
    // is handled as Charge_x. The amount travels as text, just as the caller wrote it.
    void getChargeOrder(const std::string& action, unsigned pid, std::string_view amount, Answer answer = {},
                        bool save = true) {
        send("Charge", action, {{"pid", pid}, {"amount", amount}}, answer, save);
    }
    void getChargeResult(Answer answer = {}, bool save = true, bool busy = true) {
        send("Charge", "getResult", {}, answer, save, busy);
    }
};
