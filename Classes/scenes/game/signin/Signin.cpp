#include "scenes/game/signin/Signin.h"

#include "model/signin/SigninModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using signin::SigninAward;

namespace {

/// The rows of the two big awards.
constexpr int kThirdDay = 2, kLastDay = 6;

int todaysIndex() {
    const int count = int(calendar()->getDay());
    if (!calendar()->isSignedToday()) return count;
    // The last day of a round sets the count back.
    return count == 0 ? kLastDay : count - 1;
}

}  // namespace

bool Signin::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_qiandao/SN_qiandao")) return false;
    closes(m_pCloseButton, this);
    m_list = addList<SigninCell>(
        m_pTableContainer, layoutSize(SigninCell::kLayout), [this] { return m_awards->count(); },
        [this](SigninCell* cell, unsigned i) { showRow(cell, int(i)); });
    return true;
}

void Signin::onEnter() {
    DPopup::onEnter();
    calendar()->listenOnScene(this, &Signin::updateView, "signin_update");
    if (calendar()->isSynced)
        updateView();
    else
        gameServer()->signinGet();
}

void Signin::closePopup() {
    if (game()->getFocusLayer() == this)
        game()->NavigateTo(navigation::kNavHome);
    else
        DPopup::closePopup();
}

/// The stamp is dry.
void Signin::signinCallBack() {
    constexpr float kPatience = 0.1f;
    // The rewards have come up over a root view, and the way home would take them along.
    const bool hasRewards = game()->getFocusLayer() == this && game()->getTopPopup();
    hasRewards ? callAfter(this, kPatience, &Signin::signinCallBack) : closePopup();
}

void Signin::updateView() {
    m_awards = calendar()->getSigninAward();
    m_today = todaysIndex();
    m_list->reloadData();
    showPreview();
    if (!calendar()->isSignedToday()) signInByItself();
}

void Signin::showRow(SigninCell* cell, int index) {
    const bool isSigned = index < int(calendar()->getDay());
    cell->setDelegate(this);
    cell->setData(m_awards->at<SigninAward>(index));
    cell->setSigned(isSigned);
    cell->setTomorrow(index == m_today + 1);
    cell->setTodaySigned(isSigned && index == m_today);
}

void Signin::showPreview() {
    const bool thirdIsNext = m_today < kThirdDay || m_today == kLastDay;
    showEither(m_pThree, m_pSeven, thirdIsNext);
    SigninAward* award = m_awards->at<SigninAward>(thirdIsNext ? kThirdDay : kLastDay);
    if (!award) return;
    m_pSignItems[0]->updateSigninItem(award, 0);
    m_pSignItems[1]->updateSigninItem(award, 1);
}

// --- signing in ---

void Signin::signInByItself() {
    if (m_today >= kLastDay) m_list->setContentOffset(m_list->maxContainerOffset());
    if (SigninCell* row = todaysRow()) row->setClear();
    // An answer that leaves the day unsigned must not ask again, and so on without end.
    if (!m_isAsking) doSignin();
}

void Signin::doSignin(SigninCell*) {
    m_isAsking = true;
    gameServer()->signinSignin({this, &Signin::onSignedIn});
}

void Signin::onSignedIn(const Json::Value&, const Json::Value& answer) {
    m_isAsking = false;
    if (!succeeded(answer) || !isRunning()) return;
    if (SigninCell* row = todaysRow()) row->play();
}
