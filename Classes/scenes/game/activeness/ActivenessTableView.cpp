/*
 * Lists the day's tasks with their progress and leads the player to where each is done. The list
 * view pairs every task with the progress record of the same id and gives both to a cell, which
 * redraws itself when that record changes. A general update of the tasks reloads the whole list
 * instead.
 */
#include "scenes/game/activeness/ActivenessTableView.h"

#include "core/Log.h"
#include "model/activeness/ActivenessModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/signin/Signin.h"
#include "utils/UIUtil.h"

using activeness::ActivenessInfo, activeness::UserActiveness;

// --- a task ---

bool ActivenessCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_huoyuedu/SN_huoyuedu_cell")) return false;
    m_title = UIUtil::replaceByRichLabel(m_pTitle);
    // The stroke takes its colour from the label that the rich one replaces.
    if (m_title) m_title->enableStroke(m_pTitle->getColor(), 1, false);
    whenTapped(m_pButton, this, &ActivenessCell::onGotoClick);
    return true;
}

void ActivenessCell::setActivenessInfo(ActivenessInfo* task, UserActiveness* progress) {
    m_task = task;
    // The task may differ even if the record does not, as when both old and new progress are null,
    // so the cell is still redrawn.
    if (m_progress == progress) return updateView();
    showRecord(m_progress, progress, this, &ActivenessCell::updateView, "update user activeness");
}

void ActivenessCell::updateView() {
    // With a target of 5, five times count as completed. Without a record the cell shows 0/5 and
    // the task stays open.
    const bool isCompleted = m_progress && m_progress->getTimes() >= m_task->getTarget();
    setLabel(m_title, tr(m_task->getName()));
    setLabel(m_pPoint, m_task->getPoint());
    setLabel(m_pProgress, "%d/%d", m_progress ? m_progress->getTimes() : 0, m_task->getTarget());
    showEither({m_pCompletedLabel, m_pBgGray}, {m_pButton, m_pBgActive}, isCompleted);
    if (!isCompleted) enableIf(m_pButton, true);
}

void ActivenessCell::onGotoClick() {
    // Signing in opens as a popup over this screen, so it does not go through NavigateTo.
    if (m_task->getNavType() == navigation::kNavSignin) {
        game()->openPopup(eng::create<Signin>());
        return;
    }
    // A tag of zero means that the destination gets no argument.
    Object* argument = m_task->getNavTag() ? eng::Integer::create(m_task->getNavTag()) : nullptr;
    game()->NavigateTo(m_task->getNavType(), false, argument, true);
}

// --- the list ---

ActivenessTableView* ActivenessTableView::create(Size size) {
    return eng::create<ActivenessTableView>([&](ActivenessTableView* view) { return view->init(size); });
}

bool ActivenessTableView::init(Size size) {
    if (!DLayer::init()) return false;
    setContentSize(size);
    m_tasks = dailyTasks()->getActivenessInfoList();
    m_list =
        addList<ActivenessCell>(this, {527, 101}, m_tasks, [](ActivenessCell* cell, ActivenessInfo* task) {
            // The record is looked up when the row is filled, so a reload picks up records that
            // have come since.
            cell->setActivenessInfo(task, dailyTasks()->getActiveness(task->getId()));
        });
    m_list->whenRowTapped([](unsigned index) { eng::log("award cell touched at index: %i", index); });
    return true;
}

void ActivenessTableView::onEnter() {
    DLayer::onEnter();
    dailyTasks()->observeOnScene(this, &ActivenessTableView::updateView, "update activeness");
}

void ActivenessTableView::updateView() {
    // Until the tasks are synced the message leaves the list as it is.
    if (dailyTasks()->isSynced) m_list->reloadData();
}
