#include "engine/render/pixels.h"

#include "engine/assets/voucher.h"
#include "engine/base/log.h"

#include <SDL_image.h>

#include <charconv>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

static constexpr int64_t mostPixels = 64 << 20;  // a damaged header may promise any size
static constexpr uint32_t firstJpegFrame = 0xFFC0, lastJpegFrame = 0xFFC2;

// What a file says of itself before the decoder makes room for it.
struct Promised {
    // For that kind of file alone; none for what doesn't tell its size.
    SDL_Surface* (*decoder)(SDL_RWops*) = nullptr;
    uint32_t width = 0, height = 0;
    bool isWhole = false;  // it has its end, so that nobody need decode it to know that it is sound
    double pixels() const { return double(width) * height; }
};

// The tag from which the decoder takes a drawing's size; empty for no drawing. Drawing programs put
// a declaration, remarks and a document type before it.
static std::string_view svgHead(std::string_view text)
{
    for (size_t end = 0, start; (start = text.find('<', end)) != text.npos;) {
        end = std::min(text.find('>', start), text.size());
        const std::string_view tag = text.substr(start, end - start);
        if (tag.substr(0, tag.find_first_of(" \t\r\n")) == "<svg")
            return tag;
    }
    return {};
}

// The drawing's own size, in whole pixels; else nothing.
static Promised promisedBySvg(std::string_view svg, std::string_view head)
{
    const auto number = [&](std::string_view name) {
        const size_t at = head.find(name);
        uint32_t value = 0;
        if (at != head.npos) {
            const char* digits = head.data() + at + name.size();
            const auto [end, error] = std::from_chars(digits, head.data() + head.size(), value);
            if (error != std::errc() || end == head.data() + head.size() || *end != '"')
                return 0u;
        }
        return value;
    };
    const size_t last = svg.find_last_not_of(" \n\r\t");
    const bool hasInner = svg.rfind("<svg") > size_t(head.data() - svg.data());  // of another size
    return {IMG_LoadSVG_RW, number(" width=\""), number(" height=\""),
            !hasInner && svg.substr(0, last + 1).ends_with("</svg>")};
}

// What stands before a picture's pixels, each with its length. With any other mark between, the
// decoder would read on elsewhere.
static bool isJpegTable(uint32_t mark)
{
    constexpr uint32_t huffman = 0xFFC4, quantization = 0xFFDB, restarts = 0xFFDD, remark = 0xFFFE;
    const bool isFrame = mark >= firstJpegFrame && mark <= lastJpegFrame;
    const bool isApplication = mark >= 0xFFE0 && mark <= 0xFFEF;
    return isFrame || isApplication || mark == huffman || mark == quantization ||
           mark == restarts || mark == remark;
}

static Promised promisedBy(std::span<const uint8_t> bytes)
{
    const auto number = [&](size_t at, size_t size) {
        uint32_t value = 0;
        for (size_t i = at; i < at + size && i < bytes.size(); ++i)
            value = value << 8 | bytes[i];
        return value;
    };
    constexpr uint32_t png = 0x89504E47, pngHead = 0x49484452, pngEnd = 0x49454E44;
    constexpr uint32_t jpeg = 0xFFD8, jpegEnd = 0xFFD9;
    const size_t size = bytes.size();
    if (number(0, 4) == png && number(12, 4) == pngHead)
        return {IMG_LoadPNG_RW, number(16, 4), number(20, 4),
                size > 32 && number(size - 8, 4) == pngEnd};
    const auto markFrom = [&](size_t at) {  // behind the bytes that may fill the space before it
        while (number(at, 2) == 0xFFFF)
            ++at;
        return at;
    };
    if (number(0, 2) == jpeg)
        for (size_t at = markFrom(2); at < size && isJpegTable(number(at, 2));
             at = markFrom(at + 2 + number(at + 2, 2)))
            if (number(at, 2) >= firstJpegFrame && number(at, 2) <= lastJpegFrame)
                return {IMG_LoadJPG_RW, number(at + 7, 2), number(at + 5, 2),
                        number(size - 2, 2) == jpegEnd};
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), size);
    const std::string_view head = svgHead(text);
    return head.empty() ? Promised() : promisedBySvg(text, head);
}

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
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(picture->row(y), static_cast<uint8_t*>(surface->pixels) + y * surface->pitch,
                    size_t(surface->w) * 4);
    return picture;
}

static std::shared_ptr<Pixels> decodeNow(std::span<const uint8_t> bytes, Text& problem)
{
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(bytes.data(), int(bytes.size())), SDL_RWclose);
    return pixelsOf({promisedBy(bytes).decoder(stream.get()), SDL_FreeSurface}, problem);
}

std::shared_ptr<Pixels> decodePicture(std::span<const uint8_t> bytes, Text& problem)
{
    const Promised promised = promisedBy(bytes);
    if (!promised.decoder)
        problem = bytes.empty() ? "it is empty" : "it is no PNG, JPEG or SVG file with a size";
    else if (promised.decoder == IMG_LoadSVG_RW && !Voucher::isThere())
        problem = "nobody vouches for the drawing";
    else if (promised.pixels() > mostPixels)
        problem = "it is too large";
    else if (promised.isWhole && promised.pixels() > 0)
        return std::make_shared<Pixels>(int(promised.width), int(promised.height),
                                        Bytes(bytes.begin(), bytes.end()));
    else
        return decodeNow(bytes, problem);
    return nullptr;
}

// Decodes pictures one after the other, beside the frames.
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
    std::jthread thread_{[this](const std::stop_token& stop) { run(stop); }};
};

bool Pixels::isAtHand() const
{
    constexpr int mostPixelsAtOnce = 128 * 128;
    if (!file_.empty() && width * height > mostPixelsAtOnce) {
        static PictureThread thread;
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
        Log::error("A picture: can't read the picture: " + decoded.problem);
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
