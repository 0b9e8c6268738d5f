#pragma once

#include <string>
#include <vector>

#include "core/Callback.h"

namespace eng {

class WebClient;
class WebResponse;

/// One request to a web server, to be sent by WebClient, again and again if need be. Games derive their own
/// kinds from it.
class WebRequest : public Object {
public:
    enum Type : int { kHttpGet = 0, kHttpPost = 1, kHttpUnkown = 4 };
    using Completion = Callback<void(WebClient*, WebResponse*)>;

    const std::string& getUrl() const { return m_url; }
    void setUrl(std::string url) { m_url = std::move(url); }
    Type getRequestType() const { return m_type; }
    void setRequestType(Type type) { m_type = type; }
    /// Lines such as "Name: value".
    const std::vector<std::string>& getHeaders() const { return m_headers; }
    void setHeaders(std::vector<std::string> headers) { m_headers = std::move(headers); }

    /// The server must not get it twice unless it is sent twice.
    bool isOnce() const { return m_once; }
    void setOnce(bool once) { m_once = once; }

    /// The body. A GET never sends it: whoever made the request may keep notes there.
    const std::string& getRequestData() const { return m_data; }
    size_t getRequestDataSize() const { return m_data.size(); }
    void setRequestData(std::string data) { m_data = std::move(data); }

    /// Who hears of the answer, held as long as the request lives:
    /// `request->setCompletion(this, &Login::onAnswer)`.
    template <class T, class Base>
    void setCompletion(T* receiver, void (Base::*method)(WebClient*, WebResponse*)) {
        m_completion = Completion(receiver, method);
        m_receiver = as<Object>(receiver);
    }
    const Completion& getCompletion() const { return m_completion; }

private:
    std::string m_url;
    Type m_type = kHttpUnkown;
    bool m_once = false;
    std::vector<std::string> m_headers;
    std::string m_data;
    Ref<Object> m_receiver;
    Completion m_completion;
};

}  // namespace eng
