#pragma once

#include "net/WebConnection.h"
#include "net/WebRequest.h"

namespace eng {

/// What came of a request; also made by those who perform their transfers themselves.
class WebResponse : public Object {
public:
    explicit WebResponse(WebRequest* request = nullptr, WebAnswer answer = {})
        : m_request(request), m_answer(std::move(answer)) {}

    WebRequest* getRequest() const { return m_request; }

    /// The transfer came to its end with status 200.
    bool isSuccess() const { return m_answer.isSuccess(); }
    /// The server cannot have heard of the request.
    bool isUnsent() const { return m_answer.isUnsent; }
    /// The HTTP status, -1 when none was received.
    int getStatus() const { return m_answer.status; }
    const std::string& getError() const { return m_answer.error; }

    const std::vector<uint8_t>& getBody() const { return m_answer.body; }
    /// Never null, which scripts would get as nil.
    std::string_view getText() const {
        if (m_answer.body.empty()) return "";
        return {reinterpret_cast<const char*>(m_answer.body.data()), m_answer.body.size()};
    }
    void setBody(std::vector<uint8_t> body) { m_answer.body = std::move(body); }
    const std::string& getHeaders() const { return m_answer.headers; }

private:
    Ref<WebRequest> m_request;
    WebAnswer m_answer;
};

}  // namespace eng
