/*
 * Draws one day of the sign-in, plays its stamp and reports taps and the end of the stamp to the
 * delegate.
 */
#include "scenes/game/signin/SigninCell.h"

#include "model/signin/SigninModel.h"

void SigninCell::setData(signin::SigninAward* award) {
    // Days count from 1 and nodes from 0. The cast comes before the subtraction, so that a day of
    // 0 gives -1 and does not wrap around.
    showOnly(m_pNodeDays, int64_t(award->getDay()) - 1);
    showIf(m_pNodeDouble, award->getIsDouble());
    m_pItems[0]->updateSigninItem(award, 0);
    m_pItems[1]->updateSigninItem(award, 1);
}

void SigninCell::setSigned(bool isSigned) {
    showEither(m_pNodeSigned, m_pNodeSignin, isSigned);
}

void SigninCell::setTodaySigned(bool isSigned) {
    showIf({m_pNodeTodaySigned, m_pLight}, isSigned);
    // This has to run after setSigned, which would show one of the two marks again.
    if (isSigned) hideAll({m_pNodeSigned, m_pNodeSignin});
}

void SigninCell::play() {
    using namespace eng;
    setTodaySigned(true);
    m_pTodayImg->runAction(FadeIn::create(1));
    m_pTodayText->runAction(
        Sequence::create({FadeIn::create(1), ScaleBy::create(0.15f, 2), ScaleBy::create(0.15f, 0.5f)}));
    // The text needs 1.3 seconds (1 + 0.15 + 0.15), so the finished stamp stands for another half
    // second.
    callAfter(this, 1.8f, &SigninCell::playEnd);
}

void SigninCell::playEnd() {
    if (m_delegate) m_delegate->signinCallBack();
}

void SigninCell::callBackSignin() {
    if (m_pNodeSigned->isVisible() || calendar()->isSignedToday()) return;
    if (m_delegate) m_delegate->doSignin(this);
}
