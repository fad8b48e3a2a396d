#pragma once

#include "sandbox/server/accounts.h"

#include <map>
#include <memory>

namespace sandbox {

// The operator's web services and resource servers. They listen on loopback, and run on threads of
// their own.
//
//   /init  /verify  /roles  /notices  /gift  /report.php     the services of login and game
//   /till                                                   receives payments
//   /voice/NAME  /ticket  /support/...                       the voice messages, and the support
//   /files/PATH  /mirror/PATH                                the resources, and "unpackServer.json"
//
// The resources are those of the client's package. Published ones are added to them, or replace
// them.
class WebService {
public:
    explicit WebService(Accounts& accounts, int port = 0);  // throws a Fault if the port is taken
    ~WebService();

    Text url() const;  // without a slash at the end
    // Sets the ports of the game server, and of the one that all servers share, if there is one.
    void setGamePort(int port, int sharedPort = 0);

    // Adds or replaces a resource. This also gives a new resource version.
    void publish(const Text& path, const Bytes& content, bool isNeededAtStart = true);
    Text resourceVersion() const;
    Text fileList() const;  // the list of all resources, as clients get it

    // Changes the answer to the init query by a JSON merge patch, in which null removes a member.
    void changeInit(const Text& patch);
    // From now on, requests to this path get this answer.
    void answer(const Text& path, const Text& body);

    enum class Trouble {
        Fails,      // answers with status 500
        Stalls,     // answers only after the seconds of setStall()
        WrongFile,  // answers with a web page, as a hotel's network does before the login
        Cut,        // ends the connection after half of the answer
    };
    // Spoils the answers to the next `times` requests whose path contains `pathPart`.
    void spoil(const Text& pathPart, Trouble trouble, int times = 1);
    void setStall(double seconds);
    void mend();  // ends all trouble, and lets stalled answers go on

    struct Request {
        Text path, target;            // `target` is the path with its query, as it was sent.
        std::map<Text, Text> values;  // the decoded values of the query and the form
    };
    // All requests so far whose path contains `pathPart`.
    std::vector<Request> requests(const Text& pathPart = {}) const;
    void keepNoRequests();  // Forgets requests from now on, since players may play for weeks.

private:
    struct Service;
    std::unique_ptr<Service> service_;
};

}
