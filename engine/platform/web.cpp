/*
 * Carries out web transfers and reads local files on one worker thread, and shows the results to
 * the main thread at the start of a frame. A request and the worker share a Transfer: it goes into
 * the list of fresh jobs, the thread fills in its result and puts it into the list of finished
 * ones, and takeIn() then sets `takenIn`. Until that moment the getters of WebRequest give empty
 * results. The mutex around both lists also makes the thread's writes visible to the main thread,
 * so the result itself needs no lock.
 */
#include "engine/platform/web.h"

#include "engine/base/files.h"
#include "engine/scene/scene.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine {

// What a request shares with the thread that does the work. The result belongs to that thread until
// the main thread sets `takenIn`.
struct Transfer {
    Text url;
    // Only the pointer is kept, so it must be a string literal or something else that outlives the
    // transfer.
    const char* method;
    // Curl reads the body from here without a copy, so it must not change or move while the
    // transfer runs.
    Bytes body;
    WebLimits limits;

    // These two are read and written by both sides while the transfer runs, hence atomic.
    std::atomic<bool> aborted = false;
    std::atomic<float> progress = 0;

    int status = 0;
    bool isRedirected = false;
    Text error;
    Bytes received;
    bool takenIn = false;
};

namespace {

using Job = std::shared_ptr<Transfer>;

bool receive(Transfer& transfer, const void* data, size_t size)
{
    // A result of exactly the limit still passes. The error set here outlasts curl's own, since
    // end() fills in only an empty one.
    if (int64_t(transfer.received.size() + size) > transfer.limits.bytes) {
        transfer.error = "longer than " + std::to_string(transfer.limits.bytes) + " bytes";
        return false;
    }
    const auto* bytes = static_cast<const uint8_t*>(data);
    transfer.received.insert(transfer.received.end(), bytes, bytes + size);
    return true;
}

void readLocal(Transfer& transfer, const Text& path)
{
    if (auto content = readFile(path))
        transfer.received = std::move(*content);
    else
        transfer.error = "can't read " + path;
}

// Curl passes 1 as the size of an item, so the third argument is the number of bytes. The error
// value makes curl end the transfer.
size_t onReceive(char* data, size_t, size_t size, void* transfer)
{
    return receive(*static_cast<Transfer*>(transfer), data, size) ? size : CURL_WRITEFUNC_ERROR;
}

int onProgress(void* context, curl_off_t total, curl_off_t done, curl_off_t sendTotal,
               curl_off_t sent)
{
    auto& transfer = *static_cast<Transfer*>(context);
    // A length beyond the limit reserves nothing. Such a transfer fails in receive() once too much
    // has come.
    if (total > 0 && total <= transfer.limits.bytes)
        // Without this, the growing buffer would need twice the room for a moment.
        transfer.received.reserve(size_t(total));
    // The total is 0 while the length of the answer is unknown. During an upload the bytes sent
    // count instead.
    if (total > 0)
        transfer.progress = float(double(done) / double(total));
    else if (sendTotal > 0)
        transfer.progress = float(double(sent) / double(sendTotal));
    // Anything but 0 makes curl end the transfer.
    return transfer.aborted;
}

// Returns the hosts that are asked without the proxy of the player's network. This machine is
// always among them.
Text hostsWithoutProxy()
{
    const char* given = std::getenv("no_proxy");
    if (!given)
        given = std::getenv("NO_PROXY");
    const Text hosts = given ? given : "";
    // Curl takes "*" for all hosts only if it stands alone, so nothing may be added to it.
    return hosts == "*" ? hosts : hosts + ",localhost,127.0.0.0/8,::1";
}

// Returns the address with its blanks and control characters in the form "%20".
Text sendable(const Text& url)
{
    Text written;
    for (const char c : url)
        if (uint8_t(c) <= ' ' || c == 0x7f)
            written += fmt::format("%{:02X}", c);
        else
            written += c;
    return written;
}

CURL* openConnection(Transfer& transfer)
{
    CURL* curl = curl_easy_init();
    constexpr long longestSilence = 15;  // seconds after which a stalled transfer fails
    // Curl copies the text of such options, so the temporary may go at the end of the line. The
    // body further down is an exception.
    curl_easy_setopt(curl, CURLOPT_URL, sendable(transfer.url).c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    const bool staysEncrypted =
        transfer.limits.staysEncrypted && transfer.url.starts_with("https://");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, staysEncrypted ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_NOPROXY, hostsWithoutProxy().c_str());
    // An old connection to this machine may lead to a program that no longer listens at the port.
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT,
                     long(transfer.url.starts_with("http://127.0.0.1")));
    if (const char* trusted = std::getenv("SSL_CERT_FILE"))  // other programs heed this, too
        curl_easy_setopt(curl, CURLOPT_CAINFO, trusted);
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    // Curl may otherwise use signals for its timeouts, which doesn't go with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // 2.5 seconds become 2500, and 0 means no limit to curl as well.
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(transfer.limits.seconds * 1000));
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, longestSilence);
    // Together these two fail a transfer that stays below one byte a second for 15 seconds, even
    // if it has no time limit as a whole.
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, longestSilence);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &onReceive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &onProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    if (transfer.method != std::string_view("GET")) {
        // The size is given because a body may contain zero bytes, at which curl would otherwise
        // take it to end.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.data());
        curl_easy_setopt(curl, CURLOPT_POST, 1L);
    }
    if (transfer.method == std::string_view("PUT")) {
        // Curl doesn't copy the list, so it must outlive the connections that use it. One list
        // serves all of them and is never freed.
        static curl_slist* const rawBytes =
            curl_slist_append(nullptr, "Content-Type: application/octet-stream");
        // This changes only the method's name. The body still goes out by the way of a POST, whose
        // default content type, that of a form, the header replaces.
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "PUT");
        curl_easy_setopt(curl, CURLOPT_HTTPHEADER, rawBytes);
    }
    return curl;
}

// The thread that does all transfers.
class Worker {
public:
    Worker()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        // The thread uses `multi_` at once, so it starts only after curl is set up.
        thread_ = std::jthread([this](const std::stop_token& stop) { run(stop); });
        App::addToFrame(App::Stage::Input, [this] { takeIn(); });
    }
    ~Worker()
    {
        thread_.request_stop();
        // Without this, the thread might sleep in its poll for up to a minute before it saw the
        // request to stop.
        curl_multi_wakeup(multi_);
        // From here on nobody else uses the connections, so they can be closed on this thread.
        thread_.join();
        for (const Connection& connection : connections_)
            close(connection);
        curl_multi_cleanup(multi_);
    }

    void begin(Job job)
    {
        {
            const std::lock_guard lock(mutex_);
            fresh_.push_back(std::move(job));
            // Counted under the same lock as the list, so awaitAll() can't miss a job that is
            // waiting to be opened.
            ++underWay_;
        }
        curl_multi_wakeup(multi_);
    }

    bool awaitAll(std::chrono::duration<double> patience)
    {
        std::unique_lock lock(mutex_);
        // This tells that the thread has ended its work. The requests become done only when
        // takeIn() runs in the next frame.
        return ended_.wait_for(lock, patience, [this] { return underWay_ == 0; });
    }

private:
    // The job keeps the Transfer alive while curl holds plain pointers to it, even if the request
    // is gone.
    struct Connection {
        CURL* curl;
        Job job;
    };

    void takeIn()
    {
        std::vector<Job> finished;
        {
            const std::lock_guard lock(mutex_);
            finished.swap(finished_);
        }
        for (const Job& job : finished)
            job->takenIn = true;
    }

    void run(const std::stop_token& stop)
    {
        // An abort only sets a flag and wakes nobody, so the thread looks at least this often
        // while connections are open. Without any, it relies on being woken.
        constexpr int abortedWithinMs = 100, idleMs = 60'000;
        while (!stop.stop_requested()) {
            openFresh();
            int running = 0;
            curl_multi_perform(multi_, &running);
            closeEnded();
            // A wake-up that comes before the poll makes it return at once, so a job added after
            // openFresh() doesn't have to wait.
            curl_multi_poll(multi_, nullptr, 0, connections_.empty() ? idleMs : abortedWithinMs,
                            nullptr);
        }
    }

    void openFresh()
    {
        std::vector<Job> fresh;
        {
            const std::lock_guard lock(mutex_);
            fresh.swap(fresh_);
        }
        for (Job& job : fresh) {
            // A local file needs no connection. It is read right here and goes straight to the
            // finished ones, with status 0.
            if (const Text path = localPath(job->url); !path.empty()) {
                readLocal(*job, path);
                finish(std::move(job));
                continue;
            }
            CURL* curl = openConnection(*job);
            curl_multi_add_handle(multi_, curl);
            connections_.push_back({curl, std::move(job)});
        }
    }

    void closeEnded()
    {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            // Taken out first, because the message is no longer valid once end() has removed the
            // connection from `multi_`.
            const CURLcode result = message->data.result;
            const auto ended =
                std::ranges::find(connections_, message->easy_handle, &Connection::curl);
            end(*ended, result == CURLE_OK ? "" : curl_easy_strerror(result));
            connections_.erase(ended);
        }
        // Those that curl has just reported are already erased, so none is ended twice. An aborted
        // job is finished like the others; otherwise the count of transfers under way would never
        // reach 0.
        std::erase_if(connections_, [this](const Connection& connection) {
            const bool aborted = connection.job->aborted;
            if (aborted)
                end(connection, "aborted");
            return aborted;
        });
    }

    void end(const Connection& connection, const char* error)
    {
        long status = 0, redirects = 0;
        // The answers must be fetched before close() frees the handle.
        curl_easy_getinfo(connection.curl, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(connection.curl, CURLINFO_REDIRECT_COUNT, &redirects);
        Transfer& transfer = *connection.job;
        transfer.status = int(status);
        transfer.isRedirected = redirects > 0;
        // An error noted while receiving says more than curl's general one for a refused write.
        if (transfer.error.empty())
            transfer.error = error;
        close(connection);
        finish(connection.job);
    }

    void close(const Connection& connection)
    {
        // Curl wants a handle taken out of the multi handle before it is freed.
        curl_multi_remove_handle(multi_, connection.curl);
        curl_easy_cleanup(connection.curl);
    }

    void finish(Job job)
    {
        const std::lock_guard lock(mutex_);
        finished_.push_back(std::move(job));
        --underWay_;
        ended_.notify_all();
    }

    CURLM* multi_ = nullptr;
    std::vector<Connection> connections_;  // used by the thread only
    std::mutex mutex_;  // guards the two lists and the number of transfers under way
    std::vector<Job> fresh_, finished_;
    int underWay_ = 0;
    std::condition_variable ended_;
    std::jthread thread_;
};

Worker& worker()
{
    // The thread starts with the first use, so a program without transfers has none.
    static Worker worker;
    return worker;
}

Ref<WebRequest> begin(Text url, const char* method, Bytes body, WebLimits limits)
{
    auto transfer = std::make_shared<Transfer>();
    transfer->url = std::move(url);
    transfer->method = method;
    transfer->body = std::move(body);
    transfer->limits = limits;
    worker().begin(transfer);
    return make<WebRequest>(std::move(transfer));
}

Text encode(std::string_view text)
{
    // Curl takes length 0 as a request to measure the text itself, and a string_view needn't end
    // with a zero byte.
    if (text.empty())
        return {};
    const std::unique_ptr<char, decltype(&curl_free)> encoded(
        curl_easy_escape(nullptr, text.data(), int(text.size())), &curl_free);
    return encoded.get();
}

}

// A file URL holds its path as it is, without escapes.
Text localPath(const Text& url)
{
    if (!url.starts_with("file://"))
        return url.starts_with('/') ? url : Text();
    const size_t start = url.find_first_not_of('/', 7);
    return start == Text::npos ? "/" : "/" + url.substr(start);
}

void Form::add(std::string_view name, std::string_view value)
{
    // Adding "a b" with "1&2" gives "a%20b=1%262". The separators can't be mistaken for content,
    // since those within names and values are encoded.
    if (!encoded_.empty())
        encoded_ += '&';
    encoded_ += encode(name) + "=" + encode(value);
}

Ref<WebRequest> WebRequest::get(Text url, WebLimits limits)
{
    return begin(std::move(url), "GET", {}, limits);
}

Ref<WebRequest> WebRequest::post(Text url, const Form& form, WebLimits limits)
{
    const Text& body = form.encoded();
    return begin(std::move(url), "POST", Bytes(body.begin(), body.end()), limits);
}

Ref<WebRequest> WebRequest::put(Text url, Bytes body, WebLimits limits)
{
    return begin(std::move(url), "PUT", std::move(body), limits);
}

bool WebRequest::awaitAll(double seconds)
{
    return worker().awaitAll(std::chrono::duration<double>(seconds));
}

WebRequest::WebRequest(std::shared_ptr<Transfer> transfer) : transfer_(std::move(transfer)) {}

WebRequest::~WebRequest()
{
    dispose();
}

void WebRequest::dispose()
{
    // Returns without waiting. The thread sees the flag in its next progress call or its next look
    // at the connections, and its own share in the Transfer keeps that alive until then.
    transfer_->aborted = true;
}

bool WebRequest::done() const
{
    return transfer_->takenIn;
}

float WebRequest::progress() const
{
    return done() ? 1 : transfer_->progress.load();
}

const Text& WebRequest::transportError() const
{
    // A lasting empty text, because the function returns a reference. It also hides the real one
    // while the thread may still write to it.
    static const Text none;
    return done() ? transfer_->error : none;
}

Text WebRequest::error() const
{
    // A transport error comes first. An answer that arrived whole with status 404 gives "the
    // server answered with 404".
    if (status() >= 400 && transfer_->error.empty())
        return "the server answered with " + std::to_string(status());
    return transportError();
}

int WebRequest::status() const
{
    return done() ? transfer_->status : 0;
}

bool WebRequest::isRedirected() const
{
    return done() && transfer_->isRedirected;
}

const Bytes& WebRequest::bytes() const
{
    static const Bytes none;
    return done() ? transfer_->received : none;
}

Bytes WebRequest::takeBytes()
{
    // Afterwards bytes() and text() are empty. A call before the request is done takes nothing
    // away.
    return done() ? std::move(transfer_->received) : Bytes();
}

Text WebRequest::text() const
{
    return {bytes().begin(), bytes().end()};
}

}
