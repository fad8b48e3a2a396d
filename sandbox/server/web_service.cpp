/*
 * Answers the client's HTTP requests on loopback, from login and server list to payments, support,
 * voices and resource files. The library's threads call serve(), which turns web pages away,
 * records the request, picks the trouble that was set for it and lets answerTo() find the answer:
 * first fixed answers, then voices, resources and the JSON services. These threads share the state
 * in Service with the public methods, so both sides lock its mutex; the url is the exception, as
 * it is set before the listening thread starts. Publishing a resource changes the file list, and
 * with it the version that init() reports.
 */
#include "sandbox/server/web_service.h"

#include "core/text/md5.h"
#include "core/text/parse.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/gift_codes.h"

#include <httplib.h>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>

#include <condition_variable>
#include <deque>

using Json = nlohmann::ordered_json;

namespace sandbox {

namespace {

constexpr const char* loopback = "127.0.0.1";

// The servers in the list. All lead to the same game server, which keeps their roles apart.
enum Flag { Calm, Crowded, New, Recommended, Hidden, Maintained };
constexpr struct {
    int id;
    const char* name;
    Flag flag;
} servers[] = {
    {1, "青云之巅", Crowded}, {2, "碧海潮生", Calm},        {3, "落霞孤鹜", Maintained},
    {4, "长风万里", New},     {5, "桃源仙境", Recommended},
};
// Sent to all clients as last_server, so it has to be an id from the table above.
constexpr int proposedServer = 5;

constexpr struct {
    const char *title, *content;
} notices[] = {
    {"欢迎来到本地世界", "这个世界只在你的电脑上运行。\n选择服务器，创建角色，开始你的旅程吧！"},
    {"结伴同行", "用另一个账号再启动一个客户端，两位玩家就会在同一个世界相遇。"},
    {"礼包码", "在福利的礼包兑换中输入：\nVIP888\nQINGYUN\nGAOSHOU（100级）"},
};

Text textOf(const Bytes& bytes)
{
    return {bytes.begin(), bytes.end()};
}

// The class Base64 can't be used here: a script may replace its methods, and scripts run only on
// the main thread.
Text fromBase64(const Text& data)
{
    // Four characters decode to three bytes, so this is enough room and leaves a zero at the end.
    // The text returned below stops at the first zero, which also drops the zeros that
    // EVP_DecodeBlock writes for padding: "YWI=" decodes to 'a', 'b', 0 and returns "ab".
    Bytes decoded(data.size() + 1);
    EVP_DecodeBlock(decoded.data(), reinterpret_cast<const uint8_t*>(data.data()),
                    int(data.size()));
    return reinterpret_cast<const char*>(decoded.data());
}

// Returns whether a web page in a browser has sent the request. The browser names the page's
// origin. If the page's host name has been pointed at this machine, the browser names that host
// instead.
bool isFromWebPage(const httplib::Request& request)
{
    const Text target = request.get_header_value("Host");
    // Cuts off the port: "localhost:8080" becomes "localhost". Without a colon, find() gives npos
    // and the whole value stays.
    const Text host = target.substr(0, target.find(':'));
    const Text site = request.get_header_value("Sec-Fetch-Site");
    const bool isHere = host == loopback || host == "localhost" || host.ends_with(".localhost");
    // One of the three signs is enough. Browsers send "none" when the user has opened the address
    // himself, so that counts like a missing header.
    return !isHere || request.has_header("Origin") || !(site.empty() || site == "none");
}

// Returns the account in the channel's login data, which is Base64 of {"user": NAME}. A demo build
// sends the bare name.
Text accountOf(const Text& data)
{
    // With exceptions turned off, data that isn't JSON gives a discarded value. That is no object,
    // so the bare name is returned as it came.
    const Json login = Json::parse(fromBase64(data), nullptr, false);
    return login.is_object() ? login.value("user", "") : data;
}

}

// The state of the web service and its handlers. serve() locks the mutex once for the methods it
// calls; they must not lock it again, because a std::mutex can't be locked twice by the same
// thread.
struct WebService::Service {
    struct Spoiled {
        Text pathPart;
        Trouble trouble;
        int times;
    };

    Accounts& accounts;
    httplib::Server server;
    std::thread thread;
    Text url;

    std::mutex mutex;  // guards all members below
    int gamePort = 0, sharedPort = 0;
    Text packageFolder = Device::packagePath() + "/and/";
    // If the package has no list, this starts as an empty array, which publish() can add to.
    Json files = Json::parse(readFile(packageFolder + "unpack.json").value_or(Bytes{'[', ']'}));
    std::map<Text, Text> published, fixedAnswers;
    std::deque<std::pair<Text, Text>> voices;  // their paths and sounds, the newest at the end
    std::set<Text> giftOrders;
    std::map<int, Json> tickets;  // by their ids
    // Goes up with each ticket and isn't lowered when one is deleted, so an id isn't given out
    // twice.
    int ticketsWritten = 0;
    std::vector<Json> initPatches;
    std::vector<Request> requests;
    bool keepsRequests = true;
    std::vector<Spoiled> spoiled;
    std::chrono::duration<double> stall{60};  // longer than the client waits
    std::condition_variable mended;
    // Counts the calls of mend(). A stalled request waits until this differs from the value it has
    // seen, so a spurious wake-up doesn't release it, while a single mend() releases all that
    // wait.
    int mendings = 0;

    void serve(const httplib::Request& request, httplib::Response& response)
    {
        if (isFromWebPage(request)) {
            response.status = 403;
            return;
        }
        // Held until the answer is made, so requests are handled one at a time. A stalled request
        // gives up the lock while it waits, and others go on meanwhile.
        std::unique_lock lock(mutex);
        const Request asked{
            request.path, request.target, {request.params.begin(), request.params.end()}};
        // Comes before the trouble and the check of PUT, so spoiled and forbidden uploads are
        // recorded too. Requests from web pages have already been turned away.
        if (keepsRequests)
            requests.push_back(asked);
        const std::optional<Trouble> trouble = takeTrouble(asked.path);
        if (trouble == Trouble::Stalls)
            mended.wait_for(lock, stall, [&, before = mendings] { return mendings != before; });

        if (request.method == "PUT" && !asked.path.starts_with("/voice/")) {
            response.status = 403;  // Other programs on this machine must not change an answer.
            return;
        }
        // After any trouble, even a stall, the sound isn't stored.
        if (request.method == "PUT" && !trouble)
            keepVoice(asked.path, request.body);
        // A ticket that fails must not reach answerTo(), which would store it although the client
        // is told of a failure. The empty text still counts as a body, so the status is 500 and
        // not 404. Elsewhere the service runs even if its answer is spoiled: a payment at /till is
        // taken, and just the reply is lost.
        const bool isLost = trouble == Trouble::Fails && asked.path == "/ticket";
        const std::optional<Text> body = isLost ? Text() : answerTo(asked);
        // A path without an answer gets 404 even if it was to fail or to be cut, but a wrong file
        // is sent for unknown paths too. Stalls has no branch here, as its answer is merely late.
        if (trouble == Trouble::WrongFile)
            response.set_content("<html><body>请先登录酒店网络</body></html>", "text/html");
        else if (trouble == Trouble::Fails || !body)
            response.status = body ? 500 : 404;
        else if (trouble == Trouble::Cut)
            response.set_content_provider(body->size(), "application/octet-stream",
                                          [body](size_t, size_t, httplib::DataSink& sink) {
                                              // The response announces the full size, but of 1000
                                              // bytes 500 are written, and returning false makes
                                              // the library end the connection. The lambda has its
                                              // own copy of the body because it runs after serve()
                                              // has returned.
                                              sink.write(body->data(), body->size() / 2);
                                              return false;
                                          });
        else
            response.set_content(*body, "application/octet-stream");
    }

    // Takes the first entry that matches the path and has uses left, and spends one use. Entries
    // at 0 stay in the list and are passed over: after Fails with 2 times and Cut with 1 for the
    // same path, the third request is cut and the fourth is answered normally.
    std::optional<Trouble> takeTrouble(const Text& path)
    {
        for (auto& [pathPart, trouble, times] : spoiled)
            if (times > 0 && path.find(pathPart) != Text::npos) {
                --times;
                return trouble;
            }
        return {};
    }

    void keepVoice(const Text& path, const Text& sound)
    {
        constexpr size_t most = 50;
        // A path that is sent again loses its old sound and moves to the newest end, so it fills
        // one place. A new path on top of 50 makes 51, and the oldest sound is dropped.
        std::erase_if(voices, [&](const auto& voice) { return voice.first == path; });
        voices.emplace_back(path, sound);
        if (voices.size() > most)
            voices.pop_front();
    }

    // Takes a copy of the request, because the services look up values with operator[], which adds
    // an empty text for a missing name. The order of the steps gives a fixed answer precedence
    // over whatever else has the same path.
    std::optional<Text> answerTo(Request request)
    {
        const Text& path = request.path;
        if (fixedAnswers.contains(path))
            return fixedAnswers[path];
        for (const auto& [name, sound] : voices)
            if (name == path)
                return sound;
        // Both bases lead to the same resources. The path loses its leading slash here, as in
        // "/files/a/b.lua", which becomes "a/b.lua".
        for (const std::string_view base : {"/files/", "/mirror/"})
            if (path.starts_with(base))
                return resource(path.substr(base.size()));
        // Null means that no service knows the path. It becomes an empty optional, and serve()
        // turns that into 404.
        const Json answer = service(path, request.values);
        if (answer.is_null())
            return {};
        // Text from a client may not be valid UTF-8. With this handler, dump() puts in replacement
        // characters instead of throwing.
        return answer.dump(-1, ' ', false, Json::error_handler_t::replace);
    }

    Json service(const Text& path, std::map<Text, Text>& values)
    {
        if (path == "/init")
            return init();
        if (path == "/verify")
            return verify(accountOf(values["data"]), values["plat_id"]);
        if (path == "/roles")
            return serversOf(values["uid"]);
        if (path == "/notices")
            return bulletin();
        if (path == "/till")
            return takePayment(values["buyer"], values["order"]);
        if (path == "/gift")
            return {{"ret", redeem(values["card"], BQUtil::ParseInt64(values["role"]),
                                   BQUtil::ParseInt(values["level"]))}};
        if (path.ends_with(".php"))  // reports and payments
            return {{"ret", 0}, {"msg", "ok"}, {"wptype", 0}};
        return support(path, values);
    }

    int redeem(const Text& code, int64_t role, int32_t level)
    {
        enum { OnItsWay = 0, Unknown = 1, Used = 4, LevelTooLow = -11 };
        const GiftCode* const gift = GiftCode::find(code);
        if (!gift)
            return Unknown;
        // Checked before the order is noted, so a player whose level is too low doesn't use up the
        // code: at level 80, a code for level 100 gives -11 and can be tried again later.
        if (level < gift->level)
            return LevelTooLow;
        const Text order = gift->orderFor(role);
        // insert() tells whether the order is new. A second try with the same order returns 4 and
        // pays nothing.
        if (!giftOrders.insert(order).second)
            return Used;
        accounts.pay({order, role});
        return OnItsWay;
    }

    Json takePayment(const Text& buyer, const Text& order)
    {
        // Data that can't be parsed gives a discarded value instead of an exception, so it is
        // answered with ret 1 and nothing is paid.
        const Json purchase = Json::parse(buyer, nullptr, false);
        if (!purchase.is_object())
            return {{"ret", 1}};
        // RoleID is read as a number, and 0 if it is missing, while RechargeType is a text that
        // holds a number.
        accounts.pay({order, purchase.value("RoleID", int64_t()),
                      BQUtil::ParseInt(purchase.value("RechargeType", ""))});
        return {{"ret", 0}};
    }

    // Answers the requests of the support pages. A ticket gets its reply as soon as the player has
    // seen it in his list.
    Json support(const Text& path, std::map<Text, Text>& values)
    {
        if (path == "/support/gm_link")
            return {{"data", {{"info", "客服时间：每天 9:00 至 21:00"}}}};
        // erase() returns how many tickets it has removed, so an id that isn't there gives
        // "unknown".
        if (path == "/support/gm_issue_del")
            return {{"msg", tickets.erase(BQUtil::ParseInt(values["id"])) ? "ok" : "unknown"}};
        if (path == "/ticket") {
            const int id = ++ticketsWritten;
            tickets[id] = {{"id", id},
                           {"role", values["role_id"]},
                           {"type", BQUtil::ParseInt(values["issue_type"])},
                           {"title", fromBase64(values["issue_subject"])},
                           {"content", fromBase64(values["issue_content"])},
                           {"time", accounts.unixSeconds.load()},
                           {"status", 1}};
            return {{"status", 0}, {"data", {{"id", id}}}};
        }
        if (path != "/support/gm_issue")
            return nullptr;
        Json list = Json::array();
        for (auto& [id, ticket] : tickets)
            if (ticket["role"] == values["role_id"]) {
                // The list gets a copy before the ticket changes. The player first sees status 1
                // without a reply, and status 2 with the reply the next time he asks.
                list.push_back(ticket);
                ticket.update({{"status", 2}, {"reply", "问题已经处理，感谢少侠的反馈！"}});
            }
        // The list is a text with JSON in it, inside an answer that is JSON itself, so it is
        // encoded twice.
        return {{"data", list.dump(-1, ' ', false, Json::error_handler_t::replace)}};
    }

    std::optional<Text> resource(const Text& path)
    {
        if (path == "unpackServer.json")
            return files.dump();
        // Published content comes before the package, which is how it replaces a file there.
        if (published.contains(path))
            return published[path];
        // This is the one place where the path from the request becomes a path on the disk, so it
        // is checked here first.
        const auto content = staysInside(path) ? readFile(packageFolder + path) : std::nullopt;
        return content ? std::optional(textOf(*content)) : std::nullopt;
    }

    // Makes the version of the resources from their checksum. It ends with 00, because the client
    // takes the last two digits as the number of its cache folder.
    Text resourceVersion() const { return md5(files.dump()).substr(0, 12) + "00"; }

    Json init() const
    {
        Json list = Json::array();
        // Without a shared port, both cross_id and cross_port are 0.
        for (const auto& [id, name, flag] : servers)
            list.push_back({{"id", id},
                            {"show_id", id},
                            {"name", name},
                            {"flag", flag},
                            {"ip", loopback},
                            {"port", gamePort},
                            {"cross_id", sharedPort ? RealmServer::sharedServer : 0},
                            {"cross_ip", loopback},
                            {"cross_port", sharedPort}});
        const Json platform = {{"plat_id", "1"},
                               {"plat_name", "本地世界"},
                               {"last_server", proposedServer},
                               {"server_time", accounts.unixSeconds.load()},
                               {"server_list", list}};
        const Json page = {{"page_name", "1-10区"}, {"start_id", 1}, {"end_id", 10}};
        Json answer = {
            {"param_list",
             {{"update_url", url + "/files/"},
              {"update_url2", url + "/mirror/"},
              {"verify_url", url + "/verify"},
              {"server_record_url", url + "/roles"},
              {"notice_query_url", url + "/notices"},
              {"gift_fetch_url", url + "/gift"},
              {"report_url", url + "/report.php"},
              {"upload_url", url + "/voice/"},
              {"gm_issue_url", url + "/support/"},
              {"gm_report_url", url + "/ticket"},
              {"switch_list", {{"update_assets", true}, {"update_package", true}}}}},
            {"page_server_info", Json::array({page})},
            {"server_info", Json::array({platform})},
            {"version_info",
             {{"assets_info", {{"version", resourceVersion()}}},
              {"package_info", {{"version", "1.0.0"}}}}},
        };
        // Patches come last and in the order of the changeInit() calls, so a later one wins. A
        // merge patch replaces arrays as a whole: to change one server, it has to bring the
        // complete server_info.
        for (const Json& patch : initPatches)
            answer.merge_patch(patch);
        return answer;
    }

    Json verify(const Text& account, const Text& channel) const
    {
        if (account.empty())
            return {{"ret", 1}, {"msg", "no account"}};
        // Read once, so that the time in the answer is the time in the signature.
        // GameServer::authenticate() makes the signature again from account and time, and
        // compares.
        const auto now = int32_t(accounts.unixSeconds);
        return {{"ret", 0},
                {"data",
                 {{"user_id", account},
                  {"plat_id", channel},
                  {"login_time", now},
                  {"login_sign", accounts.signature(account, now)}}}};
    }

    Json serversOf(const Text& account) const
    {
        Json ids = Json::array();
        // Adds an id for each role, so a server where the account has two roles is listed twice.
        for (const Role& role : accounts.rolesOf(account))
            ids.push_back(role.server);
        return {{"code", 0}, {"data", ids}};
    }

    static Json bulletin()
    {
        Json list = Json::array();
        for (const auto& [title, content] : notices)
            list.push_back(
                {{"title", title}, {"content", content}, {"img_url", ""}, {"info_type", "2"}});
        return {{"data", list}};
    }
};

WebService::WebService(Accounts& accounts, int port) : service_(new Service{accounts})
{
    httplib::Server& server = service_->server;
    const auto serve = [this](const auto& request, auto& response) {
        service_->serve(request, response);
    };
    // 10 << 20 is 10,485,760 bytes. The limit holds for the body of any request, not just for
    // voices.
    constexpr size_t fiveMinutesOfVoice = 10 << 20;
    server.Get(".*", serve).Post(".*", serve).Put(".*", serve);
    server.set_payload_max_length(fiveMinutesOfVoice);
    server.set_tcp_nodelay(true).set_keep_alive_max_count(1);
    // The library's default options would let two worlds share the port.
    server.set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    // Binding on the caller's thread lets a taken port throw before the listening thread exists;
    // destroying a thread that hasn't been joined would end the program. With port 0 the system
    // chooses, and the url below gets the actual port.
    if (port == 0)
        port = server.bind_to_any_port(loopback);
    else if (!server.bind_to_port(loopback, port))
        throw Fault("the port " + std::to_string(port) + " is taken");
    service_->url = Text("http://") + loopback + ":" + std::to_string(port);
    service_->thread = std::thread([&server] { server.listen_after_bind(); });
    while (!server.is_running())  // A server that doesn't run yet would miss being stopped.
        std::this_thread::yield();
}

WebService::~WebService()
{
    // Has to come first: the listening thread waits for handlers that still run, so a stalled one
    // could hold up the join for as long as the stall lasts.
    mend();
    service_->server.stop();
    service_->thread.join();
}

Text WebService::url() const
{
    return service_->url;
}

void WebService::setGamePort(int port, int sharedPort)
{
    // Both ports change under one lock, so init() can't report a new one beside an old one.
    const std::lock_guard lock(service_->mutex);
    service_->gamePort = port;
    service_->sharedPort = sharedPort;
}

void WebService::publish(const Text& path, const Bytes& content, bool isNeededAtStart)
{
    const std::lock_guard lock(service_->mutex);
    service_->published[path] = textOf(content);
    // The list must be a JSON array here, or get_ref() throws.
    auto& files = service_->files.get_ref<Json::array_t&>();
    // Removes the entry of the package or of an earlier call, so the path is listed once, with the
    // new checksum and size.
    std::erase_if(files, [&](const Json& file) { return file["p"] == path; });
    files.push_back({{"n", std::filesystem::path(path).filename().string()},
                     {"m", md5(service_->published[path])},
                     {"p", path},
                     {"a", ""},
                     {"f", isNeededAtStart ? 1 : 0},
                     {"s", content.size()}});
}

Text WebService::resourceVersion() const
{
    const std::lock_guard lock(service_->mutex);
    return service_->resourceVersion();
}

Text WebService::fileList() const
{
    const std::lock_guard lock(service_->mutex);
    return service_->files.dump();
}

void WebService::changeInit(const Text& patch)
{
    const std::lock_guard lock(service_->mutex);
    // Text that isn't JSON throws here, at the caller, and leaves the earlier patches as they
    // were.
    service_->initPatches.push_back(Json::parse(patch));
}

void WebService::answer(const Text& path, const Text& body)
{
    const std::lock_guard lock(service_->mutex);
    service_->fixedAnswers[path] = body;
}

void WebService::spoil(const Text& pathPart, Trouble trouble, int times)
{
    const std::lock_guard lock(service_->mutex);
    service_->spoiled.push_back({pathPart, trouble, times});
}

void WebService::setStall(double seconds)
{
    const std::lock_guard lock(service_->mutex);
    // Holds for stalls that begin from now on. A request that already waits keeps its deadline.
    service_->stall = std::chrono::duration<double>(seconds);
}

void WebService::mend()
{
    const std::lock_guard lock(service_->mutex);
    service_->spoiled.clear();
    ++service_->mendings;
    service_->mended.notify_all();
}

void WebService::keepNoRequests()
{
    const std::lock_guard lock(service_->mutex);
    // Requests recorded before this stay, and requests() still returns them.
    service_->keepsRequests = false;
}

std::vector<WebService::Request> WebService::requests(const Text& pathPart) const
{
    const std::lock_guard lock(service_->mutex);
    // The caller gets copies, which stay valid while new requests are added. An empty pathPart is
    // found in any path, so it selects them all.
    std::vector<Request> found;
    std::ranges::copy_if(
        service_->requests, std::back_inserter(found),
        [&](const Request& request) { return request.path.find(pathPart) != Text::npos; });
    return found;
}

}
