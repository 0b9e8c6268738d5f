/*
 * Performs one blocking HTTP transfer per call on a libcurl handle that is kept between calls, so
 * that open connections can serve again. `perform` resets the handle, sets the options anew, loads
 * the cookies, transfers, and then writes the cookies back. While libcurl runs, the callbacks get
 * the `Transfer` through their user pointer; they fill the answer or break the transfer off.
 * Cookies that could not be written wait in `m_unsaved` for a later call with the same file.
 */
#include "net/WebConnection.h"

#include <curl/curl.h>

#include "core/Text.h"
#include "files/Files.h"

namespace eng {

namespace {

// An answer kept in memory; larger files go through `receive`.
constexpr size_t kLargestBody = 64 << 20;

struct Transfer {
    const WebCall& call;
    WebAnswer& answer;
};

size_t receiveBody(char* bytes, size_t, size_t count, void* user) {
    auto& [call, answer] = *static_cast<Transfer*>(user);
    std::span<const uint8_t> piece(reinterpret_cast<uint8_t*>(bytes), count);
    // libcurl takes a return other than `count` as a failed write and ends the transfer, so 0
    // gives up on a piece that is not empty.
    if (call.receive) return call.receive(piece) ? count : 0;
    // Checked before the piece is added: a body of exactly 67108864 bytes passes, one byte more
    // ends the transfer. What came before stays in `answer.body`, so look at `arrived` first.
    if (answer.body.size() + count > kLargestBody) return 0;
    answer.body.insert(answer.body.end(), piece.begin(), piece.end());
    return count;
}

size_t receiveHeader(char* bytes, size_t, size_t count, void* user) {
    // Redirects are followed, and the headers of each response on the way are added here; those of
    // the last one stand at the end.
    static_cast<Transfer*>(user)->answer.headers.append(bytes, count);
    return count;
}

// libcurl asks this during the transfer and aborts when the result is not 0. Without a flag the
// call runs until it ends or times out.
int isCancelled(void* user, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    auto cancelled = static_cast<Transfer*>(user)->call.cancelled;
    return cancelled && *cancelled;
}

using CurlList = std::unique_ptr<curl_slist, void (*)(curl_slist*)>;

}  // namespace

WebConnection::WebConnection() : m_handle(nullptr, curl_easy_cleanup) {
    // Being static, this runs once for all connections. If it fails the handle stays null, which
    // `perform` turns into an error before any option is set.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);
    if (ready == CURLE_OK) m_handle.reset(curl_easy_init());
}

/// Knows the cookies of the file and no others; `saveCookies` writes them back.
void WebConnection::loadCookies(const std::string& file) {
    CURL* curl = m_handle.get();
    // Erases the cookies in memory, which `curl_easy_reset` leaves in place; otherwise those of
    // the last call's file would go out with this one.
    curl_easy_setopt(curl, CURLOPT_COOKIELIST, "ALL");
    if (file.empty()) return;
    // Without a name it reads none, but looks at cookies from now on.
    curl_easy_setopt(curl, CURLOPT_COOKIEFILE, "");
    const std::string cookies = file == m_unsaved.file ? m_unsaved.cookies : Files::shared().readText(file);
    for (auto& line : split(cookies, "\n")) curl_easy_setopt(curl, CURLOPT_COOKIELIST, line.c_str());
}

void WebConnection::saveCookies(const std::string& file) {
    if (file.empty()) return;
    curl_slist* first = nullptr;
    curl_easy_getinfo(m_handle.get(), CURLINFO_COOKIELIST, &first);
    // The list belongs to the caller, and this frees it on return.
    const CurlList lines(first, curl_slist_free_all);
    // Others may read the file, and know it by its first line.
    std::string cookies = first ? "# Netscape HTTP Cookie File\n\n" : "";
    for (auto* line = first; line; line = line->next) cookies.append(line->data).append("\n");
    curl_easy_setopt(m_handle.get(), CURLOPT_COOKIEFILE, nullptr);

    m_unsaved = {};
    Files& files = Files::shared();
    // Written only when the text differs from the file's. After a failed write the text is kept
    // with its file name, so that `loadCookies` uses it for that file alone.
    if (cookies != files.readText(file) && !files.writeFile(file, cookies)) m_unsaved = {file, cookies};
}

WebAnswer WebConnection::perform(const WebCall& call) {
    WebAnswer answer;
    CURL* curl = m_handle.get();
    if (!curl) {
        answer.error = "no transfer library";
        return answer;
    }
    // Holds references only: `call` and `answer` must live until `curl_easy_perform` returns.
    Transfer transfer{call, answer};
    char error[CURL_ERROR_SIZE] = "";

    // Back to the defaults, so that the body of an earlier POST cannot reach a later GET. Open
    // connections survive this.
    curl_easy_reset(curl);
    curl_easy_setopt(curl, CURLOPT_URL, call.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, long(call.connectTimeout));
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, long(call.timeout));
    // Keeps libcurl from using signals, which do not go well with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, long(call.isOnce));
    // Time-outs hold even while the system is still looking up a name.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, receiveBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, receiveHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, isCancelled);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
    if (call.isPost) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(call.body.size()));
        // libcurl keeps this pointer and does not copy the body. The size given above lets the
        // body contain zero bytes.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, call.body.data());
    }
    CurlList headers(nullptr, curl_slist_free_all);
    for (auto& header : call.headers) {
        // The head returned is the old one from the second header on. Without `release`, `reset`
        // would free the very list it is given.
        auto longer = curl_slist_append(headers.release(), header.c_str());
        headers.reset(longer);
    }
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    loadCookies(call.cookieFile);

    CURLcode result = curl_easy_perform(curl);

    // A 404 arrives too, with status 404. A time-out halfway through the body gives the reverse:
    // status 200, but not arrived.
    answer.arrived = result == CURLE_OK;
    if (!answer.arrived) answer.error = *error ? error : curl_easy_strerror(result);
    long status = 0, sentBytes = 0;
    curl_easy_getinfo(curl, CURLINFO_REQUEST_SIZE, &sentBytes);
    answer.isUnsent = sentBytes == 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    if (status > 0) answer.status = int(status);
    saveCookies(call.cookieFile);
    // The buffer goes; the handle stays.
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, nullptr);
    return answer;
}

}  // namespace eng
