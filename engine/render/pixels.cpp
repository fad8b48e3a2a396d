/*
 * Turns the bytes of picture files into pixels, and pixels into PNG files. decodePicture judges a
 * file by its head and, if it looks whole, returns a picture that still holds the file's bytes.
 * These are decoded on one background thread once isAtHand is asked about a large picture, or else
 * by whoever first needs the colours. Both ways end in take, which logs a failure, as
 * decodePicture has returned by then.
 */
#include "engine/render/pixels.h"

#include "engine/assets/voucher.h"
#include "engine/base/log.h"
#include "engine/render/picture_head.h"

#include <SDL_image.h>

#include <condition_variable>
#include <cstring>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// That is 67,108,864 pixels: 8192 x 8192 just passes, 8192 x 8193 doesn't.
static constexpr int64_t mostPixels = 64 << 20;  // a damaged header may promise any size

static std::shared_ptr<Pixels> pixelsOf(const Surface& loaded, Text& problem)
{
    const Surface surface(
        loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr,
        SDL_FreeSurface);
    if (!surface) {
        problem = SDL_GetError();
        return nullptr;
    }
    if (int64_t(surface->w) * surface->h > mostPixels) {
        problem = "it is too large";
        return nullptr;
    }
    auto picture = std::make_shared<Pixels>(surface->w, surface->h);
    // A surface's rows may be padded, so `pitch` can exceed the width times 4 and each row is
    // copied on its own.
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(picture->row(y), static_cast<uint8_t*>(surface->pixels) + y * surface->pitch,
                    size_t(surface->w) * 4);
    return picture;
}

// Needs bytes in which PictureHead::of finds a decoder. decodePicture checks that before it calls
// this or hands the bytes to a Pixels.
static std::shared_ptr<Pixels> decodeNow(std::span<const uint8_t> bytes, Text& problem)
{
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(bytes.data(), int(bytes.size())), SDL_RWclose);
    return pixelsOf({PictureHead::of(bytes).decoder(stream.get()), SDL_FreeSurface}, problem);
}

std::shared_ptr<Pixels> decodePicture(std::span<const uint8_t> bytes, Text& problem)
{
    const PictureHead head = PictureHead::of(bytes);
    // A file that is cut short or whose head gives no size is decoded at once, so that the caller
    // still learns why it fails.
    if (!head.decoder)
        problem = bytes.empty() ? "it is empty" : "it is no PNG, JPEG or SVG file with a size";
    else if (head.isDrawing() && !Voucher::isThere())
        problem = "nobody vouches for the drawing";
    else if (head.pixels() > mostPixels)
        problem = "it is too large";
    else if (head.isWhole && head.pixels() > 0)
        return std::make_shared<Pixels>(int(head.width), int(head.height),
                                        Bytes(bytes.begin(), bytes.end()));
    else
        return decodeNow(bytes, problem);
    return nullptr;
}

// Decodes pictures one after the other on a thread of its own, so that no frame waits for them.
class PictureThread {
public:
    void add(std::function<void()> work)
    {
        {
            const std::lock_guard lock(mutex_);
            waiting_.push_back(std::move(work));
        }
        hasWork_.notify_one();
    }

private:
    void run(const std::stop_token& stop)
    {
        std::unique_lock lock(mutex_);
        // Once a stop is asked for, the wait still returns true while work is left, so the queue
        // is emptied before the thread ends.
        while (hasWork_.wait(lock, stop, [this] { return !waiting_.empty(); })) {
            const std::function<void()> work = std::move(waiting_.front());
            waiting_.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable_any hasWork_;
    std::deque<std::function<void()>> waiting_;
    // Stands last, so that the thread starts after the members it uses exist and is joined before
    // they are destroyed.
    std::jthread thread_{[this](const std::stop_token& stop) { run(stop); }};
};

bool Pixels::isAtHand() const
{
    constexpr int mostPixelsAtOnce = 128 * 128;
    // A picture of up to 16,384 pixels counts as at hand even while it is still a file.
    if (!file_.empty() && width * height > mostPixelsAtOnce) {
        static PictureThread thread;
        // A std::function must be copyable and a packaged_task isn't, hence the shared pointer.
        // Emptying file_ keeps a second call from starting the work again.
        const auto work = std::make_shared<std::packaged_task<Decoded()>>(
            [file = std::exchange(file_, {}), width = width, height = height] {
                return decode(file, width, height);
            });
        coming_ = work->get_future();
        thread.add([work] { (*work)(); });
    }
    return !coming_.valid() ||
           coming_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// Returns width x height colours even on failure, then all 0 and so transparent, because row()
// counts on that size.
Pixels::Decoded Pixels::decode(const Bytes& file, int width, int height)
{
    Text problem = "its size is another";
    const std::shared_ptr<Pixels> picture = decodeNow(file, problem);
    if (picture && picture->width == width && picture->height == height)
        return {std::move(picture->colors_), {}};
    return {std::vector<uint32_t>(size_t(width) * size_t(height)), problem};
}

void Pixels::take(Decoded decoded) const
{
    colors_ = std::move(decoded.colors);
    if (!decoded.problem.empty())
        Log::error("can't read the picture: " + decoded.problem);
}

std::shared_ptr<Pixels> drawSvg(std::string_view svg, int width, int height)
{
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(svg.data(), int(svg.size())), SDL_RWclose);
    Text problem;
    return stream ? pixelsOf({IMG_LoadSizedSVG_RW(stream.get(), width, height), SDL_FreeSurface},
                             problem)
                  : nullptr;
}

bool savePicture(const Pixels& picture, const Text& path)
{
    // The surface only borrows the picture's colours, so freeing it leaves them alone.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
                              const_cast<uint32_t*>(picture.colors().data()), picture.width,
                              picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_ARGB8888),
                          SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0)
        return true;
    Log::error(path + ": can't write the picture: " + SDL_GetError());
    return false;
}

}
