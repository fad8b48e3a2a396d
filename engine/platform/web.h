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
    double seconds = 0;  // for the whole transfer; 0 means no limit
    int64_t bytes = 512 << 20;
    bool staysEncrypted = true;  // an https address may lead on only to https
};

// Returns the path in a file URL, or the path itself. A web address gives an empty text.
Text localPath(const Text& url);

struct Transfer;

// One transfer over http or https, or the reading of a local file ("file:///" and its path, or just
// the absolute path). Transfers begin at once and run side by side on a thread of their own. A
// request becomes done at the start of a frame. One that is dropped or disposed of is aborted.
class WebRequest final : public Object {
public:
    static Ref<WebRequest> get(Text url, WebLimits limits = {});
    static Ref<WebRequest> post(Text url, const Form& form, WebLimits limits = {});
    static Ref<WebRequest> put(Text url, Bytes body, WebLimits limits = {});

    // Waits until no transfer is under way, for tests and others that step the frames themselves.
    // Returns false if the time ran out.
    static bool awaitAll(double seconds);

    explicit WebRequest(std::shared_ptr<Transfer> transfer);
    ~WebRequest() override;
    void dispose();

    bool done() const;
    float progress() const;  // 0 to 1

    // The result, which is empty until the request is done.
    const Text& transportError() const;  // empty when an answer came, whatever its status
    Text error() const;                  // also set for a status from 400 on
    int status() const;                  // 0 for a local file
    bool isRedirected() const;           // whether another address answered than the one asked
    const Bytes& bytes() const;
    Bytes takeBytes();  // moves them out, without a copy
    Text text() const;

private:
    std::shared_ptr<Transfer> transfer_;
};

}
