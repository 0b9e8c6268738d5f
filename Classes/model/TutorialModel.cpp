/*
 * Takes the highest level that starts a step from the tutorial table and keeps the step the server
 * reports.
 */
#include "model/TutorialModel.h"

#include <algorithm>
#include <utility>

#include "network/HttpClient.h"
#include "utils/CSVDecoder.h"

namespace {
constexpr int kTriggeredByLevel = 1;
}

bool TutorialModel::init() {
    for (auto& row : CSVDecoder::create("data/rookie/tutorial")->getData())
        if (row[2].value<int>() == kTriggeredByLevel)
            m_maxTriggerLevel = std::max(m_maxTriggerLevel, row[3].value<uint16_t>());
    return Model::init();
}

void TutorialModel::getRookieInfo() {
    if (!m_rookieInfoReceived) gameServer()->getRookieInfo();
}

void TutorialModel::setLastStep(uint16_t stepId) {
    m_lastStepId = stepId;
    // Marks the progress as known and tells whether it was so before; later calls store the step
    // without posting again.
    if (std::exchange(m_rookieInfoReceived, true)) return;
    postNotification("init complete");
}
