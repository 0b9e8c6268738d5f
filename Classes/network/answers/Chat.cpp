/*
 * Hands the answers about the world, guild and cross-server chat straight to the chat model, with
 * separate functions for fetching and for sending.
 */
#include "model/chat/ChatModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

const Rows rows{
    onRequest("Chat_getWorld", &ChatModel::parseWorldInfo),
    onRequest("Chat_getGuild", &ChatModel::parseGuildInfo),
    onRequest("Chat_getCross", &ChatModel::parseKafuInfo),
    onRequest("Chat_sendWorld", &ChatModel::parseSendWorld),
    onRequest("Chat_sendGuild", &ChatModel::parseSendGuild),
    onRequest("Chat_sendCross", &ChatModel::parseSendKafu),
};

}  // namespace
