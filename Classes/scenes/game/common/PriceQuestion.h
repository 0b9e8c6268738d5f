#pragma once

#include "components/DMessageBox.h"

/// The player's answer when he is asked for a price.
struct PriceQuestion : eng::Object {
    void onAnswer(MessageType answer, DMessageBox*) {
        if (answer == kMessageTypeOk) whenAgreed();
    }
    std::function<void()> whenAgreed;
};

enum class PriceAsking {
    UnlessAgreed,
    /// Also who has switched off the questions before he spends something.
    Always
};

/// Asks whether the player pays a price. Another one may hold by the time that he agrees, as after midnight:
/// then he is asked anew. Once the asker has left its screen, nothing is paid.
///
///     void Stall::ask() {
///         askForPrice(this, tr("cost_tips5", price()), &Stall::price, &Stall::ask, &Stall::buy);
///     }
template <class Asker>
void askForPrice(Asker* asker, std::string_view text, uint32_t (Asker::*price)() const, void (Asker::*ask)(),
                 void (Asker::*buy)(), PriceAsking asking = PriceAsking::UnlessAgreed) {
    auto question = eng::make<PriceQuestion>();
    question->whenAgreed = [=, held = eng::Ref<Asker>(asker), asked = (asker->*price)()] {
        if (!held->isRunning()) return;
        const bool holds = (held->*price)() == asked;
        (held->*(holds ? buy : ask))();
    };
    const DMessageBox::Answer answer(question, &PriceQuestion::onAnswer);
    if (asking == PriceAsking::Always)
        DMessageBox::showMessageBox(text, answer);
    else
        DMessageBox::showMessageForMoney(text, answer);
}
