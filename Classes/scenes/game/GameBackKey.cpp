// What the device's back key means at each moment.
#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/tutorial/TutorialModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/HomeView.h"
#include "scenes/game/tutorials/StepPrompt.h"
#include "scenes/game/tutorials/Tutorial.h"

void BackKeyInterface::onBackKey() {
    game()->NavigateTo(navigation::kNavHome);
}

// The first match takes the key and the rest do not hear it, so the order runs from what lies on
// top down to the root view. With a message box over a popup, one press cancels the box and the
// next reaches the popup.
void Game::keyBackClicked() {
    eng::log("Game, key back clicked");
    if (ignoresBackKey()) return;
    if (models()->getTutorialModel()->getIsRunning()) return askToQuit();
    if (StepPrompt* prompt = Tutorial::getShownPrompt()) return prompt->closeCallBack();
    if (DMessageBox* box = DMessageBox::getTopBox()) return box->onTouchCancel();
    if (DPopup* popup = getTopPopup()) return popup->onBackKey();
    if (auto feature = eng::as<BackKeyInterface>(m_focus.get())) return feature->onBackKey();
    if (!eng::as<HomeView>(m_focus.get())) return NavigateTo(navigation::kNavHome);
    askToQuit();
}

bool Game::ignoresBackKey() const {
    const BusyLayer* busy = gameServer()->getBusyLayer();
    // Waiting effects count too, so the key stays dead between one effect and the next.
    const bool effectPlays = m_effects->getChildrenCount() > 0 || m_effects->hasWaiting();
    return !m_backKeyEnabled || effectPlays || m_touchBlocker->isVisible() ||
           (busy && busy->getBusyCount() > 0) || isInBattle();
}

void Game::askToQuit() {
    // While a tutorial runs, the key comes here before open boxes are looked at, so without this
    // test each press would add another box.
    if (m_quitBox && m_quitBox->getParent()) return;
    m_quitBox = DMessageBox::showMessageBox(tr("GameOver"), {this, &Game::onQuitConfirm});
}

void Game::onQuitConfirm(MessageType answer, DMessageBox*) {
    // The base version must be named, since the scene's own would only ask again.
    if (answer == kMessageTypeOk) BaseScenes::keyBackClicked();
}
