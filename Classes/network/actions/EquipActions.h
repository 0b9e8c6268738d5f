/*
 * Sends the requests for equipment, jiwu pieces and gems to the controllers Equip, Jw and Gem.
 * They all go through the inherited send, and the class holds no state. Most let the answer's data
 * be saved by default; the two that strengthen a piece don't, because their result is applied
 * later. Washing takes two steps: equipWash asks for new values, and equipWashOperate then keeps
 * or drops them.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Equipment, jiwu pieces and gems.
class EquipActions : public virtual ServerActions {
public:
    void getEquips(Answer answer = {}, bool save = true) { send("Equip", "getEquips", {}, answer, save); }
    void getEquip(unsigned id, Answer answer = {}, bool save = true) {
        send("Equip", "getEquip", {{"id", id}}, answer, save);
    }
    // The model applies the data of these two itself, when the effect has been seen.
    void enhanceEquip(unsigned id, Answer answer = {}, bool save = false) {
        // With `save` off, leaving out the answer as well would leave nobody to apply the new
        // level.
        send("Equip", "strengthen", {{"id", id}}, answer, save);
    }
    void autoEnhanceEquip(unsigned id, Answer answer = {}, bool save = false) {
        send("Equip", "auto", {{"id", id}}, answer, save);
    }
    // The ids go out as the JSON that was given, so the caller decides what is in the list and
    // must build it first.
    void sellEquips(const Json::Value& ids, Answer answer = {}, bool save = true) {
        send("Equip", "batchSell", {{"ids", ids}}, answer, save);
    }
    void refineEquip(unsigned equipId, unsigned itemId, unsigned num, Answer answer = {}, bool save = true) {
        send("Equip", "refine", {{"equipId", equipId}, {"itemId", itemId}, {"num", num}}, answer, save);
    }
    void decomposeEquip(const Json::Value& ids, Answer answer = {}, bool save = true) {
        send("Equip", "decompose", {{"ids", ids}}, answer, save);
    }
    void treasureBurn(unsigned id, const Json::Value& items, Answer answer = {}, bool save = true) {
        send("Equip", "treasureDevour", {{"id", id}, {"items", items}}, answer, save);
    }
    void equipUpStar(unsigned equipId, const Json::Value& equips, Answer answer = {}, bool save = true) {
        send("Equip", "upStar", {{"equipId", equipId}, {"equips", equips}}, answer, save);
    }
    // Takes one other piece by its id, where equipUpStar takes a JSON list of them.
    void equipUpBreach(unsigned equipId, unsigned breachEquipId, Answer answer = {}, bool save = true) {
        send("Equip", "upbreach", {{"equipId", equipId}, {"breachEquipId", breachEquipId}}, answer, save);
    }
    /// `itemType` is "common", "advanced" or "property".
    void equipWash(unsigned equipId, std::string_view itemType, unsigned itemCounts, Answer answer = {},
                   bool save = true) {
        // The kind of item is sent as text, not as a number, and isn't compared with the three
        // words here, so a misspelt one reaches the server as it is.
        send("Equip", "wash", {{"equipId", equipId}, {"itemType", itemType}, {"itemCounts", itemCounts}},
             answer, save);
    }
    /// "replace" keeps the new values, "cancel" drops them.
    void equipWashOperate(unsigned equipId, std::string_view operate, Answer answer = {}, bool save = true) {
        // Acts on the outcome of an earlier equipWash for the same piece, which is why no values
        // are sent.
        send("Equip", "washOperate", {{"equipId", equipId}, {"operate", operate}}, answer, save);
    }
    // The source comes first and the target second. Both are plain unsigned ids, so the compiler
    // won't notice a swap.
    void equipInherit(unsigned equipIdFrom, unsigned equipIdTo, bool isFree, Answer answer = {},
                      bool save = true) {
        send("Equip", "inherit",
             {{"equipIdFrom", equipIdFrom}, {"equipToIdTo", equipIdTo}, {"isFree", isFree}}, answer, save);
    }
    // Chooses by color alone; decomposeEquip is the one that takes chosen ids.
    void burnEquipList(unsigned color, Answer answer = {}, bool save = true) {
        send("Equip", "onkeyRefine", {{"color", color}}, answer, save);
    }

    // `id` is signed here, unlike in jiwuUp. Made unsigned, a value of -1 would become 4294967295
    // with 32 bits.
    void jiwuEquip(int id, unsigned wid, Answer answer = {}, bool save = true) {
        send("Jw", "equip", {{"id", id}, {"wid", wid}}, answer, save);
    }
    void jiwuUp(unsigned id, Answer answer = {}, bool save = true) {
        send("Jw", "up", {{"id", id}}, answer, save);
    }

    // Three unsigned numbers in a row: the gem, the position and the gem id of that position. The
    // order matters, as the compiler can't tell them apart.
    void useGem(unsigned gemId, unsigned posId, unsigned posGemId, Answer answer = {}, bool save = true) {
        send("Gem", "useGem", {{"gemId", gemId}, {"posId", posId}, {"posGemId", posGemId}}, answer, save);
    }
    // The protection is chosen for each call; composeGems has no such choice and sends only the
    // gem.
    void composeGem(unsigned gemId, bool isProtect, Answer answer = {}, bool save = true) {
        send("Gem", "compose", {{"gemId", gemId}, {"isProtect", isProtect}}, answer, save);
    }
    void composeGems(unsigned gemId, Answer answer = {}, bool save = true) {
        send("Gem", "composes", {{"gemId", gemId}}, answer, save);
    }
};
