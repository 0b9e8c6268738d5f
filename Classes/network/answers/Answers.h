#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "network/HttpHandler.h"

/// What the answers of the server do to the models. A feature's file ends with its rows, and that is all it
/// takes:
///
///     using namespace answers;
///     namespace {
///     void recruitSoul(JsonView request, JsonView data) { ... }
///
///     const Rows rows{
///         onData("souls", &WarriorModel::parseSouls),
///         onRequest("Soul_get", "souls", &WarriorModel::updateSouls),
///         onRequest("Soul_recruit", recruitSoul),
///         onError("1306", soulNotEnough),
///     };
///     }
///
/// A handler is a function, a lambda or a member function of a model. It takes `(request, data)`, `(data)` or
/// nothing; `request` holds the parameters that were sent and the request's "uuid". A model's function may
/// take the data as anything that a `JsonView` turns into.
namespace answers {

#define MODEL(getter, Class, place)                    \
    inline Class* modelOf(std::type_identity<Class>) { \
        return models()->getter();                     \
    }
#include "managers/Models.def"
#undef MODEL

template <class Parameter>
decltype(auto) argument(JsonView value) {
    if constexpr (std::is_same_v<Parameter, const Json::Value&>)
        return value.json();
    else
        return JsonView(value);
}

template <class Function>
HttpHandler::Handler handler(Function function) {
    return [function]([[maybe_unused]] JsonView request, [[maybe_unused]] JsonView data) {
        if constexpr (std::is_invocable_v<Function, JsonView, JsonView>)
            function(request, data);
        else if constexpr (std::is_invocable_v<Function, JsonView>)
            function(data);
        else
            function();
    };
}

template <class Owner, class Result, class... Parameters>
HttpHandler::Handler handler(Result (Owner::*method)(Parameters...)) {
    static_assert(sizeof...(Parameters) < 2 || (std::is_class_v<std::remove_cvref_t<Parameters>> && ...),
                  "the second argument would be the data: call this function from a lambda");
    return handler([method](std::conditional_t<true, JsonView, Parameters>... values) {
        (modelOf(std::type_identity<Owner>())->*method)(argument<Parameters>(values)...);
    });
}

/// For a member of any answer's data, when the request saves data. The handler's data is that member.
HttpHandler::Row onData(std::string key, auto function) {
    return {HttpHandler::Table::Data, std::move(key), handler(function)};
}

/// For the answer to "Module_action", after the handlers of its members.
HttpHandler::Row onRequest(std::string name, auto function) {
    return {HttpHandler::Table::Request, std::move(name), handler(function)};
}

/// The same for a handler that wants one member of the data.
HttpHandler::Row onRequest(std::string name, const char* member, auto function) {
    return onRequest(std::move(name), [member, handle = handler(function)](JsonView request, JsonView data) {
        handle(request, data[member]);
    });
}

/// In place of the code's tip. The handler's data is the whole answer.
HttpHandler::Row onError(std::string code, auto function) {
    return {HttpHandler::Table::Error, std::move(code), handler(function)};
}

/// Shows the code's tip and then asks the server for what has changed.
HttpHandler::Row askAfterTip(std::string code, std::function<void()> ask);

/// Gives its rows to the dispatcher.
struct Rows {
    Rows(std::initializer_list<HttpHandler::Row> rows);
};

// --- what handlers share ---

void showErrorTip(std::string_view code);
/// The server's time stamp of the answer at hand.
unsigned answerTime();

}  // namespace answers
