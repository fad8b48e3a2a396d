#pragma once

#include "sandbox/server/accounts.h"

#include <map>
#include <memory>

namespace sandbox {

// The operator's web services and resource servers, on loopback and on threads of their own:
//
//   /init  /verify  /roles  /notices  /gift  /report.php     and the other services
//   /till                                                   hears what was paid
//   /voice/NAME  /ticket  /support/...                       the chat's voices, and the support
//   /files/PATH  /mirror/PATH                                the resources, and "unpackServer.json"
//
// The resources are those of the client's package, and what is published beside or over them.
class WebService {
public:
    explicit WebService(Accounts& accounts, int port = 0);  // a Fault if it is taken
    ~WebService();

    Text url() const;  // without a slash at its end
    // And that of the server which all of them share, if there is one.
    void setGamePort(int port, int sharedPort = 0);

    // A new or changed resource, and with it a new resource version.
    void publish(const Text& path, const Bytes& content, bool isNeededAtStart = true);
    Text resourceVersion() const;
    Text fileList() const;  // of all resources, as clients get it

    // Changes the answer to the init query by a JSON merge patch: null removes a member.
    void changeInit(const Text& patch);
    // From now on the answer to that path, whatever it was before.
    void answer(const Text& path, const Text& body);

    enum class Trouble {
        Fails,      // with status 500
        Stalls,     // for the seconds of setStall(), then answers
        WrongFile,  // the portal page of a hotel's network
        Cut,        // half of the body, then the connection ends
    };
    // The next requests whose path holds that text meet the trouble.
    void spoil(const Text& pathPart, Trouble trouble, int times = 1);
    void setStall(double seconds);
    void mend();  // no more trouble; who stalls goes on

    struct Request {
        Text path, target;            // as sent: the path with its query
        std::map<Text, Text> values;  // of query and form, decoded
    };
    std::vector<Request> requests(const Text& pathPart = {}) const;  // so far, in their order
    void keepNoRequests();  // from now on: for players, who may play for weeks

private:
    struct Service;
    std::unique_ptr<Service> service_;
};

}
