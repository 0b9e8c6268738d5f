/*
 * Reads the server's time from the game manager and sends it together with a signature.
 */
#include "network/actions/ActivityActions.h"

#include "managers/GameManager.h"

void ActivityActions::activityShare(Answer answer, bool save) {
    unsigned now = GameManager::sharedGameManager()->getServerTime();
    send("Activity", "share", {{"ts", now}, {"sign", getShareSign("")}}, answer, save);
}
