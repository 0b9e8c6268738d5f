// The lines of a chapter's story run over the list of chapters: after the battle that ends the chapter, and
// on request. No view shows them yet; one that does steps through them with these functions.
#include <utility>

#include "core/EventCenter.h"
#include "core/Log.h"
#include "scenes/game/pve/MapInfoView.h"
#include "scenes/game/pve/Pve.h"

void Pve::replayDialog(pve::ChapterInfo* chapter) {
    const eng::Array* lines = chapter ? m_model->getDialog(chapter->cid) : nullptr;
    if (!lines || lines->empty()) return tip("To_Be_Continued");
    m_savedChapterId = chapter->cid;
    m_isReplayDialog = true;
    updateView();
}

void Pve::showDialogs() {
    m_dialogs = m_model->getDialog(m_savedChapterId);
    m_savedChapterId = m_model->getLastShowChapterID();
    showChapterView(m_savedChapterId, false);
    if (std::exchange(m_isBackFromBattle, false)) m_model->setShowChapter(true);
    if (std::exchange(m_isReplayDialog, false)) m_model->setShowMap(true);
    m_model->setLastShowChapterID(int32_t(m_savedChapterId));
    playNextDialog();
}

void Pve::playNextDialog() {
    if (!isLastDialog()) {
        auto* line = m_dialogs->at<pve::MapDialogInfo>(m_dialogIndex++);
        if (m_mapInfoView) m_mapInfoView->playDialog(line);
        return;
    }
    RemoveChild();
    updateView();
    if (!std::exchange(m_notifyAfterDialog, false)) return;
    const int32_t toldChapter = m_model->getLastShowChapterID() - 1;
    eng::EventCenter::shared().post("after_dialog", eng::Integer::create(toldChapter));
    eng::log("%s:%d", "after_dialog", toldChapter);
}

bool Pve::isLastDialog() {
    return !m_dialogs || m_dialogIndex >= m_dialogs->count();
}

void Pve::endDialog() {
    if (m_dialogs) m_dialogIndex = uint32_t(m_dialogs->count());
    playNextDialog();
}
