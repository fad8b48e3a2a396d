/*
 * Offers tests a local HTTP or HTTPS server, an environment variable with a limited life, and a
 * self-signed certificate for the HTTPS case. The web server listens on a thread of its own from
 * construction to destruction, so its handlers run beside the test's thread, and what both touch
 * needs protection.
 */
#pragma once

#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <cstdlib>
#include <memory>
#include <string>
#include <thread>

namespace {  // keeps these classes out of the registry

// A real web server on a port of its own.
template<class Server = httplib::Server>
class WebServer {
public:
    // Members are initialised in the order of their declaration: server, port, thread. The port is
    // therefore bound and known before the thread starts to listen on it.
    explicit WebServer(auto&&... settings)
        : server(settings...),
          port_(server.bind_to_any_port("127.0.0.1")),
          thread_([this] { server.listen_after_bind(); })
    {
        // Each connection serves one request and closes, so no idle connection holds up the end of
        // the server.
        server.set_keep_alive_max_count(1);
        // The constructor returns once the server is listening, so a request may follow at once,
        // and stop() never comes before the loop it should end.
        while (!server.is_running())
            std::this_thread::yield();
    }
    ~WebServer()
    {
        server.stop();
        // The thread ends when listening does, so joining has to follow stop().
        thread_.join();
    }
    std::string url(const std::string& path) const
    {
        constexpr bool isEncrypted = std::is_same_v<Server, httplib::SSLServer>;
        return (isEncrypted ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(port_) +
               path;
    }

    Server server;

private:
    int port_;
    std::thread thread_;
};

// An environment variable that is set for one test.
struct Variable {
    Variable(const char* name, const std::string& value) : name(name)
    {
        setenv(name, value.c_str(), 1);
    }
    // A copy's destructor would unset the variable while the original still needs it.
    Variable(const Variable&) = delete;
    ~Variable() { unsetenv(name); }

    // This points to the caller's text, which must live as long as the object. String literals do.
    const char* name;
};

// A key, and a certificate which says that the key belongs to this machine.
struct Certificate {
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    std::unique_ptr<X509, decltype(&X509_free)> words{X509_new(), X509_free};

    explicit Certificate(const std::string& path)
    {
        constexpr int hour = 3600;
        // The certificate is valid from an hour ago until an hour from now, which leaves room on
        // both sides of the present.
        X509_gmtime_adj(X509_getm_notBefore(words.get()), -hour);
        X509_gmtime_adj(X509_getm_notAfter(words.get()), hour);
        X509_set_pubkey(words.get(), key.get());
        X509_NAME* const name = X509_get_subject_name(words.get());
        const auto* const self = reinterpret_cast<const uint8_t*>("test");
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, self, -1, -1, 0);
        // Issuer and subject are the same, because the certificate is signed with its own key.
        X509_set_issuer_name(words.get(), name);
        // The field counts from zero, so 2 means version 3, the one that allows extensions.
        X509_set_version(words.get(), 2);
        // Clients that connect to an IP address compare it with this extension, not with the
        // common name.
        const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> host(
            X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1"),
            X509_EXTENSION_free);
        X509_add_ext(words.get(), host.get(), -1);
        // The signature covers the fields above, so signing comes after the last of them is set.
        X509_sign(words.get(), key.get(), EVP_sha256());
        const std::unique_ptr<BIO, decltype(&BIO_free)> file(BIO_new_file(path.c_str(), "w"),
                                                             BIO_free);
        // The file gets the certificate alone. The key stays in memory, for the server to use.
        PEM_write_bio_X509(file.get(), words.get());
    }
};

}
