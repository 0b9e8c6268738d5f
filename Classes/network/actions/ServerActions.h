#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "network/HttpRequest.h"

/// What the actions of every feature are written with. An action takes its parameters and then
///
/// - `answer`, who hears of the answer after the models, whatever its code;
/// - `save`, whether the members of the answer's data go to their handlers;
/// - `busy`, in a few, whether the overlay shows and a failure is offered for a retry.
class ServerActions {
public:
    using Answer = const AnswerCallback&;
    using Params = json_serializer;

    virtual const std::string& getURL() const = 0;
    virtual void doRequset(Answer answer, bool autoSaveData, const std::string& module,
                           const std::string& action, const Params& params, bool showBusy) = 0;
    virtual void doBattleRequset(Answer answer, bool autoSaveData, const std::string& module,
                                 const std::string& action, const Params& params, bool showBusy) = 0;
    virtual std::string getShareSign(std::string_view text) const = 0;

protected:
    /// Without the overlay.
    static constexpr bool kQuiet = false;

    ~ServerActions() = default;

    void send(const std::string& module, const std::string& action, const Params& params, Answer answer,
              bool save, bool busy = true) {
        doRequset(answer, save, module, action, params, busy);
    }
    /// For an answer that begins with a battle record.
    void fight(const std::string& module, const std::string& action, const Params& params, Answer answer,
               bool save, bool busy = true) {
        doBattleRequset(answer, save, module, action, params, busy);
    }

    /// `params` is JSON text.
    static std::string actionURL(const std::string& server, const std::string& module,
                                 const std::string& action, const std::string& params);
    /// `{"7":value}`
    static Json::Value numbered(uint32_t key, const Json::Value& value);
};
