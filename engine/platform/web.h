#pragma once

#include "engine/base/value.h"

#include <memory>

namespace engine {

// The fields of a web form in their order. Names and values are always encoded, percent signs too.
class Form {
public:
    void add(std::string_view name, std::string_view value);
    const Text& encoded() const { return encoded_; }

private:
    Text encoded_;
};

struct WebLimits {
    double seconds = 0;  // for the whole transfer; 0 sets none
    int64_t bytes = 512 << 20;
    bool staysEncrypted = true;  // if it begins so, wherever it is led
};

// The path that a file's URL names, or the path itself; empty for a web address.
Text localPath(const Text& url);

struct Transfer;

// One transfer over http or https, or the reading of a local file ("file:///" and its path, or just
// the absolute path). Transfers begin at once and run side by side on a thread of their own; their
// end shows at the start of a frame. Dropping the request, like dispose(), aborts it.
class WebRequest final : public Object {
public:
    static Ref<WebRequest> get(Text url, WebLimits limits = {});
    static Ref<WebRequest> post(Text url, const Form& form, WebLimits limits = {});
    static Ref<WebRequest> put(Text url, Bytes body, WebLimits limits = {});

    // For those who hold the clock: waits until no transfer is under way. False if the time ran
    // out.
    static bool awaitAll(double seconds);

    explicit WebRequest(std::shared_ptr<Transfer> transfer);
    ~WebRequest() override;
    void dispose();

    bool done() const;
    float progress() const;  // 0 to 1

    // What came, once it is done.
    const Text& transportError() const;  // empty when an answer came, whatever its status
    Text error() const;                  // also set for a status from 400 on
    int status() const;                  // 0 for a local file
    bool isRedirected() const;           // it is another address that has answered
    const Bytes& bytes() const;
    Bytes takeBytes();  // without a copy; none are left
    Text text() const;

private:
    std::shared_ptr<Transfer> transfer_;
};

}
