/*
 * Holds a picture in memory until it is drawn, then hands it to the GPU and frees the copy. The
 * first Handle call with a GPU reads a deferred picture, turns its rows over, weights colours by
 * alpha and uploads. From then on Write changes the GPU's texture directly, and Pixels must read
 * it back and undo both conversions. A nonzero handle is what tells the two states apart, and
 * callers see the top row first in either.
 */
#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>

#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"

// The GPU mixes neighbouring pixels, so colours are weighted by their alpha there: what is transparent has no colour
// that could show at an edge.
static void Premultiply(std::span<std::uint8_t> pixels) {
    std::uint8_t* const end = pixels.data() + pixels.size();
    for (std::uint8_t* pixel = pixels.data(); pixel != end; pixel += 4) {
        unsigned const alpha = pixel[3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest value: 201 at alpha 128 is 100.9 and becomes 101, not
        // 100.
        pixel[0] = static_cast<std::uint8_t>((pixel[0] * alpha + 127) / 255);
        pixel[1] = static_cast<std::uint8_t>((pixel[1] * alpha + 127) / 255);
        pixel[2] = static_cast<std::uint8_t>((pixel[2] * alpha + 127) / 255);
    }
}
static void Unmultiply(std::span<std::uint8_t> pixels) {
    // At alpha 0 the colour is gone and dividing would fail; at 255 it was never changed. The
    // limit of 255 catches a colour larger than its alpha, which would not fit into a byte.
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        if (unsigned const alpha = pixels[i + 3]; alpha != 255 && alpha != 0)
            for (std::size_t c = i; c < i + 3; ++c)
                pixels[c] = static_cast<std::uint8_t>(std::min(255u, (pixels[c] * 255 + alpha / 2) / alpha));
}

// Half as wide and high, each pixel the mean of four. A GPU does this by itself, but a machine without one takes ten
// times as long as these few lines.
static std::vector<std::uint8_t> Halved(std::span<std::uint8_t const> pixels, int width, int height) {
    auto const wide = static_cast<std::size_t>(width), high = static_cast<std::size_t>(height);
    // A side of 1 stays 1. An odd side drops its last line: 5 pixels become 2, made from the first
    // four.
    std::vector<std::uint8_t> half(std::max<std::size_t>(wide / 2, 1) * std::max<std::size_t>(high / 2, 1) * 4);
    // Distances in bytes to the neighbour on the right and in the next row. With a side of 1 they
    // are 0, so the same pixel counts twice and nothing beyond the data is read.
    std::size_t const right = wide > 1 ? 4 : 0, down = high > 1 ? wide * 4 : 0;
    std::uint8_t* out = half.data();
    for (std::size_t y = 0; y < std::max<std::size_t>(high / 2, 1); ++y) {
        std::uint8_t const* in = pixels.data() + y * 2 * wide * 4;
        for (std::size_t x = 0; x < std::max<std::size_t>(wide / 2, 1); ++x, in += 8)
            for (std::size_t c = 0; c < 4; ++c)
                *out++ =
                    static_cast<std::uint8_t>((in[c] + in[c + right] + in[c + down] + in[c + right + down] + 2) / 4);
    }
    return half;
}

static constexpr int smallerForms = 2;

// Expects colours already weighted by alpha, so that the means taken for the smaller forms don't
// pick up colour from transparent pixels. A texture of 256 is sent as 256, 128 and 64.
static void SendAllSizes(std::vector<std::uint8_t> pixels, int width, int height) {
    for (int level = 0;; ++level) {
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        if (level == smallerForms) return;
        pixels = Halved(pixels, width, height);
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
    }
}

// On a unit that no drawing uses, so that a texture made in the midst of one takes no other's place.
static void BindForWriting(unsigned handle) {
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_2D, handle);
    // Rows are packed without gaps. By default OpenGL expects each to begin at a multiple of four
    // bytes, which a mask 3 pixels wide would not meet.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
}

static std::size_t CountPixels(int width, int height) {
    if (width <= 0 || height <= 0) throw std::invalid_argument("A texture needs a width and a height");
    // Widened before multiplying, so that the product of two large sides doesn't overflow an int.
    return static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
}

Texture::Texture(Kind is, int w, int h, std::vector<std::uint8_t> data)
    : kind(is)
    , width(w)
    , height(h)
    , pixels(std::move(data)) {}

Texture::~Texture() {
    if (handle && Window::HasGpu()) glDeleteTextures(1, &handle);
}

std::shared_ptr<Texture> Texture::From(Picture picture) {
    return std::shared_ptr<Texture>(
        new Texture(Kind::Colors, picture.width, picture.height, std::move(picture.pixels)));
}

std::shared_ptr<Texture> Texture::FromPixels(int width, int height, std::span<std::uint8_t const> pixels) {
    if (pixels.size() != CountPixels(width, height) * 4)
        throw std::invalid_argument("The pixels don't fill the texture they are meant for");
    return From({width, height, {pixels.begin(), pixels.end()}});
}
std::shared_ptr<Texture> Texture::FromFile(std::filesystem::path const& file) {
    auto picture = Picture::Read(file);
    return picture ? From(std::move(*picture)) : nullptr;
}
std::shared_ptr<Texture> Texture::FromBytes(std::span<std::uint8_t const> bytes) {
    auto picture = Picture::Read(bytes, "from memory");
    return picture ? From(std::move(*picture)) : nullptr;
}
std::shared_ptr<Texture> Texture::Later(int width, int height, std::function<std::optional<Picture>()> read) {
    // Called for its exception: a wrong size is reported here and not when the picture is first
    // drawn.
    CountPixels(width, height);
    std::shared_ptr<Texture> texture(new Texture(Kind::Colors, width, height, {}));
    texture->read = std::move(read);
    return texture;
}
bool Texture::IsUnread() const { return read != nullptr; }
void Texture::ReadNow() const {
    if (!read) return;
    // The function is taken out before it runs, so it is called once, and what it holds is freed
    // afterwards. Nothing is locked, so two threads must not read the same texture at once.
    std::optional<Picture> picture = std::exchange(read, nullptr)();
    // Other code computes places in the pixels from width and height, so a picture of another size
    // can't be kept.
    if (picture && picture->width == width && picture->height == height)
        pixels = std::move(picture->pixels);
    else
        pixels.assign(CountPixels(width, height) * 4, 0);
}

std::shared_ptr<Texture> Texture::Mask(int width, int height) {
    return std::shared_ptr<Texture>(
        new Texture(Kind::Mask, width, height, std::vector<std::uint8_t>(CountPixels(width, height))));
}

void Texture::Write(int x, int y, int w, int h, std::span<std::uint8_t const> part) {
    auto const depth = static_cast<std::size_t>(kind);
    // Comparing with `width - x` avoids the overflow that `x + w` could have. The sides are
    // checked before CountPixels is reached, so this message covers them too.
    if (x < 0 || y < 0 || w <= 0 || h <= 0 || w > width - x || h > height - y ||
        part.size() != CountPixels(w, h) * depth)
        throw std::invalid_argument("The pixels don't fit into the texture at that place");
    // The copy in memory is gone by now, so the part is converted as Handle converts a whole
    // picture.
    if (handle) {
        std::vector<std::uint8_t> sent(part.begin(), part.end());
        Picture::TurnOver(sent, h);
        if (kind == Kind::Colors) Premultiply(sent);
        BindForWriting(handle);
        // OpenGL counts rows from the bottom: in a height of 100, a part 20 high at 10 from the
        // top begins at row 70.
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, height - y - h, w, h, kind == Kind::Mask ? GL_RED : GL_RGBA,
                        GL_UNSIGNED_BYTE, sent.data());
        // The smaller forms would otherwise still show the old part.
        if (kind == Kind::Colors) glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    // A deferred picture has to be there first: until then there are no pixels to copy into, and a
    // later reading would replace the new part.
    ReadNow();
    auto const row = static_cast<std::size_t>(w) * depth;
    for (int line = 0; line < h; ++line) {
        auto const place =
            (static_cast<std::size_t>(y + line) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x));
        std::memcpy(pixels.data() + place * depth, part.data() + row * static_cast<std::size_t>(line), row);
    }
}

unsigned Texture::Handle() const {
    // Without a GPU this gives 0 and leaves the pixels in memory, so a later call can still upload
    // them.
    if (handle || !Window::HasGpu()) return handle;
    ReadNow();
    glGenTextures(1, &handle);
    BindForWriting(handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // Turned over in place, which is fine because the handle is set by now and this point isn't
    // reached a second time.
    Picture::TurnOver(pixels, height);
    if (kind == Kind::Mask) {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        // The texture stores red alone. Copying it to the other channels, alpha included, makes a
        // sample read as white already weighted by its alpha, like the colours of other textures.
        for (GLenum const channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, pixels.data());
    } else {
        // Two smaller forms are enough for icons that are shown small, and atlases have no room between pictures for
        // more.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        // Without this limit OpenGL would expect forms down to a single pixel and treat the
        // texture as incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, smallerForms);
        Premultiply(pixels);
        SendAllSizes(std::move(pixels), width, height);
    }
    // Swapping with an empty vector gives the memory back, where clear() would keep it reserved.
    std::vector<std::uint8_t>().swap(pixels);
    return handle;
}

// OpenGL ES can't read a texture directly, so it is attached to a temporary frame buffer. The
// binding found before is restored, since this may be called while another frame is in use.
std::vector<std::uint8_t> Texture::ReadBack() const {
    std::vector<std::uint8_t> read(CountPixels(width, height) * 4);
    GLint before = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
    GLuint frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(before));
    glDeleteFramebuffers(1, &frame);
    Picture::TurnOver(read, height);
    return read;
}

std::vector<std::uint8_t> Texture::Pixels() const {
    ReadNow();
    // With a handle the result can differ slightly from what was put in: weighting rounds faint
    // colours, and fully transparent pixels come back black.
    if (!handle) return pixels;
    auto read = ReadBack();
    if (kind == Kind::Colors)
        Unmultiply(read);
    else {
        // Each mask pixel comes back as four bytes, of which the first is kept. Going forwards in
        // place works because the source is never behind the target.
        for (std::size_t i = 0; i < read.size() / 4; ++i) read[i] = read[i * 4];
        read.resize(read.size() / 4);
    }
    return read;
}

std::vector<std::uint8_t> Texture::ToPng() const {
    if (kind == Kind::Mask) throw std::logic_error("A mask has no colours to keep as a picture");
    return Picture{width, height, Pixels()}.ToPng();
}
