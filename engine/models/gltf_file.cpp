/*
 * Parses a glTF file that lies in memory and hands out its numbers as checked floats. The
 * constructor tests lengths and nesting before the parser sees the content, and afterwards refuses
 * required extensions that aren't known. Later, read() decodes an accessor: it charges the count
 * to spend(), gets the bytes from view() and converts them part by part. The sum in spent_ is
 * never reset, so everything made from one file shares a single limit. A failed check throws a
 * Fault.
 */
#include "engine/models/gltf_file.h"

#include "engine/base/files.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

// Limits the work, as a small file may name the same bytes again and again.
constexpr size_t mostValues = 8 << 20;
constexpr int deepestJson = 64;        // the parser could run out of stack in a deeper text
constexpr float largestNumber = 1e9f;  // so that products stay finite, too
constexpr size_t glbHeader = 20;       // bytes before the text of a binary file
constexpr std::string_view knownExtensions[] = {"KHR_materials_unlit", "KHR_mesh_quantization"};

using Beside = std::span<const ResourceFile>;

// Serves as the lookup for the parser's callbacks, which pass their user data as void*. One
// leading "./" is dropped, so "./a.bin" finds "a.bin"; otherwise the name must match exactly.
const ResourceFile* fileBeside(const Text& path, void* beside)
{
    const Beside files = *static_cast<Beside*>(beside);
    const Text name = path.starts_with("./") ? path.substr(2) : path;
    const auto found = std::ranges::find(files, name, &ResourceFile::name);
    return found == files.end() ? nullptr : &*found;
}

// Lets the parser read the files beside the model, which are in memory, but never the disk.
tinygltf::FsCallbacks filesOf(Beside& beside)
{
    // The result keeps the address of `beside`, which must outlive the parsing. Paths are returned
    // unchanged, so that they can still be compared with the names of the files. The reading
    // callback dereferences what it finds, and so counts on the parser to ask first whether the
    // file exists.
    return {[](const Text& path, void* files) { return fileBeside(path, files) != nullptr; },
            [](const Text& path, void*) { return path; },
            [](Bytes* content, Text*, const Text& path, void* files) {
                *content = fileBeside(path, files)->content;
                return true;
            },
            nullptr, &beside};
}

// Keeps a picture encoded until a material needs it. If it lies in a buffer view, the parser hasn't
// checked its bytes, so they aren't touched here. texture() reads them through view(), which checks
// them.
bool keepEncoded(tinygltf::Image* image, int, Text*, Text*, int, int, const uint8_t* bytes,
                 int size, void*)
{
    if (image->bufferView < 0)
        image->image.assign(bytes, bytes + size);
    return true;
}

// Copies the bytes, because the offset needn't be aligned for a 32-bit word.
uint32_t wordAt(const Bytes& bytes, size_t offset)
{
    uint32_t word = 0;
    if (offset + sizeof word > bytes.size())
        throw Fault("it is cut short");
    std::memcpy(&word, &bytes[offset], sizeof word);
    return word;
}

// Returns the text of a binary file. The lengths in the file are checked here, because the parser
// may read some bytes too far.
std::string_view textOfBinary(const Bytes& content)
{
    constexpr size_t chunkHeader = 8;
    // The length of the text stands at byte 12. With a text of 100 bytes, textEnd is 120; if the
    // whole file is longer than that, another chunk must follow, and its header and content must
    // fit as well.
    const size_t whole = wordAt(content, 8), textEnd = glbHeader + wordAt(content, 12);
    if (whole > content.size() || textEnd > whole ||
        (textEnd < whole && textEnd + chunkHeader + wordAt(content, textEnd) > whole))
        throw Fault("it is cut short");
    return asText(content).substr(glbHeader, textEnd - glbHeader);
}

// Counts open brackets without parsing: depth 64 passes, 65 throws. Brackets within quotes don't
// count, and a backslash there skips the next character, so that \" doesn't end the string.
void checkNesting(std::string_view json)
{
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < json.size(); ++i) {
        const char letter = json[i];
        if (letter == '"')
            quoted = !quoted;
        else if (quoted)
            i += letter == '\\';
        else
            depth += (letter == '[' || letter == '{') - (letter == ']' || letter == '}');
        if (depth > deepestJson)
            throw Fault("it is nested too deeply");
    }
}

Text inOneLine(Text problem)
{
    std::ranges::replace(problem, '\n', ' ');
    return problem.empty() ? "it is no glTF file" : problem.substr(0, 300);
}

float checkedNumber(double number)
{
    // Written with a negation so that NaN, for which every comparison is false, is refused too.
    if (!(std::abs(number) <= largestNumber))
        throw Fault("a number is not finite, or far too large");
    return float(number);
}

template<class T>
float partAt(const uint8_t* bytes, bool normalized)
{
    T part;
    std::memcpy(&part, bytes, sizeof part);
    // Scales integers to the range up to 1. A signed byte goes down to -128, and -128 / 127 lies
    // slightly below -1, hence the lower bound.
    if (std::is_integral_v<T> && normalized)
        return std::max(float(part) / float(std::numeric_limits<T>::max()), -1.f);
    return checkedNumber(part);
}

using PartReader = float (*)(const uint8_t*, bool);

PartReader partReader(int componentType)
{
    switch (componentType) {
    case TINYGLTF_COMPONENT_TYPE_BYTE: return partAt<int8_t>;
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return partAt<uint8_t>;
    case TINYGLTF_COMPONENT_TYPE_SHORT: return partAt<int16_t>;
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return partAt<uint16_t>;
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return partAt<uint32_t>;
    case TINYGLTF_COMPONENT_TYPE_FLOAT: return partAt<float>;
    }
    throw Fault("an accessor has an unknown kind of number");
}

}

GltfFile::GltfFile(const Bytes& content, Beside beside) : file_(new tinygltf::Model)
{
    const bool isBinary = asText(content).starts_with("glTF");
    // Must come before the parser, which could already run out of stack on a deeply nested text.
    checkNesting(isBinary ? textOfBinary(content) : asText(content));

    tinygltf::TinyGLTF parser;
    parser.SetFsCallbacks(filesOf(beside));
    parser.SetImageLoader(keepEncoded, nullptr);
    Text problem, warning;
    const auto size = unsigned(content.size());
    if (!(isBinary
              ? parser.LoadBinaryFromMemory(file_.get(), &problem, &warning, content.data(), size)
              : parser.LoadASCIIFromString(file_.get(), &problem, &warning, asText(content).data(),
                                           size, "")))
        throw Fault(inOneLine(problem));
    // Extensions that the file merely uses, without requiring them, are let through.
    for (const Text& extension : file_->extensionsRequired)
        if (!std::ranges::count(knownExtensions, extension))
            throw Fault(inOneLine("it needs " + extension + ", which we don't draw"));
}

// Stands here because the header only declares tinygltf::Model, and unique_ptr needs the whole
// type to delete it.
GltfFile::~GltfFile() = default;

void GltfFile::spend(size_t values)
{
    // spent_ never exceeds mostValues, so the subtraction can't wrap, whereas adding a huge count
    // to spent_ could.
    if (values > mostValues - spent_)
        throw Fault("it is too large");
    spent_ += values;
}

std::span<const uint8_t> GltfFile::view(int index) const
{
    const tinygltf::BufferView& view = itemAt(file_->bufferViews, index, "buffer view");
    const std::span bytes = itemAt(file_->buffers, view.buffer, "buffer").data;
    // The offset is tested first, so the difference in the second test can't fall below zero and
    // wrap.
    if (view.byteOffset > bytes.size() || view.byteLength > bytes.size() - view.byteOffset)
        throw Fault("a buffer view leaves its buffer");
    return bytes.subspan(view.byteOffset, view.byteLength);
}

std::vector<Vec4> GltfFile::read(int index, int leastWidth, int mostWidth)
{
    const tinygltf::Accessor& accessor = itemAt(file_->accessors, index, "accessor");
    if (accessor.sparse.isSparse)
        throw Fault("it has a sparse accessor, which we don't read");
    const int width = tinygltf::GetNumComponentsInType(uint32_t(accessor.type));
    if (width < leastWidth || width > mostWidth)
        throw Fault("an accessor is of the wrong type");
    const PartReader partOf = partReader(accessor.componentType);
    const auto partSize = size_t(tinygltf::GetComponentSizeInBytes(accessor.componentType));
    // Charged before anything is reserved, so that a huge count throws here instead of asking for
    // memory.
    spend(accessor.count);

    const std::span<const uint8_t> bytes = view(accessor.bufferView);
    const size_t size = partSize * size_t(width);
    // view() has checked the index by now, so it can be used directly. A stride of 0 means tightly
    // packed values, and max() then gives the size of one.
    const size_t stride =
        std::max(file_->bufferViews[size_t(accessor.bufferView)].byteStride, size);
    // A count of 0 is caught first, as count - 1 would wrap. The last value needs only its own
    // size, not a full stride: 10 values of 12 bytes at stride 32 take 9 * 32 + 12 = 300 bytes.
    if (accessor.count == 0 || accessor.byteOffset > bytes.size() ||
        (accessor.count - 1) * stride + size > bytes.size() - accessor.byteOffset)
        throw Fault("an accessor leaves its buffer view");

    std::vector<Vec4> values;
    values.reserve(accessor.count * size_t((width + 3) / 4));
    for (size_t i = 0; i < accessor.count; ++i) {
        const uint8_t* at = &bytes[accessor.byteOffset + i * stride];
        // Each round fills one Vec4. A width of 3 takes one round and leaves the last part at 1; a
        // matrix of 16 parts takes four, with `at` moving on from column to column.
        for (int first = 0; first < width; first += 4) {
            float parts[] = {0, 0, 0, 1};
            for (int part = 0; part < std::min(width, 4); ++part, at += partSize)
                parts[part] = partOf(at, accessor.normalized);
            values.push_back({parts[0], parts[1], parts[2], parts[3]});
        }
    }
    return values;
}

// An empty list passes and stays empty, which tells callers that the file doesn't give this value.
std::vector<float> checkedNumbers(const std::vector<double>& numbers, size_t count)
{
    if (!numbers.empty() && numbers.size() != count)
        throw Fault("a list should have " + std::to_string(count) + " numbers");
    std::vector<float> checked;
    std::ranges::transform(numbers, std::back_inserter(checked), checkedNumber);
    return checked;
}

Vec3 mirroredPoint(Vec4 point)
{
    return {-point.x, point.y, point.z};
}

// The x axis is mirrored like the others and then negated, since the axis itself points the other
// way in the mirrored world. So 1, 0, 0 becomes -1, 0, 0 and then 1, 0, 0 again, and an identity
// stays one.
Transform mirroredTransform(Vec4 x, Vec4 y, Vec4 z, Vec4 origin)
{
    return {-mirroredPoint(x), mirroredPoint(y), mirroredPoint(z), mirroredPoint(origin)};
}

}
