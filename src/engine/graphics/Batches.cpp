/*
 * Collects the vertices of draw items into shared buffers and draws them with OpenGL ES. Adding an
 * item joins it to the last call if material, role, shape depth and slots allow, otherwise it
 * opens a new call, so the order of items is kept. Each vertex carries the slots of its texture
 * and clip, which become texture units and uniform array places when the call is issued. After a
 * clear everything is uploaded again, while replaced items widen one changed range that the next
 * draw sends. Drawing reads pending pictures first, then uploads, then issues the calls in order.
 */
#include "engine/graphics/Batches.h"

#include <GLES3/gl3.h>
#include <future>

#include "engine/assets/Sprites.h"
#include "engine/frame/Time.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/Screen.h"

// Stands in for a missing texture, so items without one go through the same slots and bindings as
// the others.
static Texture const* White() {
    static std::array<std::uint8_t, 4> const pixel{255, 255, 255, 255};
    static std::shared_ptr<Texture> const white = Texture::FromPixels(1, 1, pixel);
    return white.get();
}

// Gives the place of the wanted entry, adding it behind the used ones if it is new. A full array
// still finds what it holds and gives -1 just for something new.
template <class T, std::size_t Size>
static int FindOrAdd(std::array<T, Size>& entries, int& count, int most, T const& wanted) {
    auto const end = entries.begin() + count;
    auto const found = std::find(entries.begin(), end, wanted);
    if (found == end) {
        if (count == most) return -1;
        *found = wanted;
        ++count;
    }
    return static_cast<int>(found - entries.begin());
}
int Batches::Call::SlotOf(Texture const* texture) {
    // A program of its own reads one texture.
    return FindOrAdd(textures, textureCount, program ? 1 : Program::TexturesPerCall(), texture);
}
int Batches::Call::SlotOf(Clip const& clip) {
    // One limiting clip is enough to mark the whole call, and the mark later helps to choose the
    // plain program.
    clipped |= !clip.Everything();
    return FindOrAdd(clips, clipCount, Program::maxClips, clip);
}

void Batches::Clear() {
    vertices.clear();
    indices.clear();
    extras.clear();
    calls.clear();
    allChanged = true;
}

Batches::Call& Batches::CallFor(DrawItem& item, DrawScope const& scope) {
    Material const* const material = item.material.get();
    Texture const* const texture = item.texture ? item.texture.get() : White();
    auto const take = [&](Call& call) {
        int const textureSlot = call.SlotOf(texture), clipSlot = call.SlotOf(scope.clip);
        item.textureSlot = static_cast<std::uint8_t>(textureSlot);
        item.clipSlot = static_cast<std::uint8_t>(clipSlot);
        return textureSlot >= 0 && clipSlot >= 0;
    };
    // Only the last call is tried: joining an earlier one would draw the item beneath what was
    // added in between.
    if (!calls.empty()) {
        Call& last = calls.back();
        // The attempt to take the item comes last because it enters the texture and clip in the
        // call, which must not happen when the other conditions already fail.
        if (last.material == material && last.role == item.role && last.shapes == scope.shapes && take(last))
            return last;
    }
    Call& call = calls.emplace_back();
    call.material = material;
    call.program = material ? Program::Find(material->Program()) : nullptr;
    call.role = item.role;
    call.shapes = scope.shapes;
    // These starts are the present ends of the buffers, so the call must be made before the item's
    // own vertices, indices and extras are appended.
    call.firstVertex = static_cast<std::uint32_t>(vertices.size());
    call.firstIndex = static_cast<std::uint32_t>(indices.size());
    call.firstExtra = static_cast<std::uint32_t>(extras.size());
    // Comes from the item that opens the call; items that join later leave it as it is.
    call.unit = std::hypot(item.place.c, item.place.d);
    // Enters the item in the empty call and overwrites slots that a failed try on the last call
    // may have left, where -1 had become 255.
    take(call);
    return call;
}

void Batches::Add(DrawItem& item, DrawScope const& scope, Mesh const& mesh) {
    Call& call = CallFor(item, scope);
    // The range is remembered in the item so that Replace can later write to the same place.
    item.firstVertex = static_cast<std::uint32_t>(vertices.size());
    item.vertexCount = static_cast<std::uint32_t>(mesh.VertexCount());
    vertices.resize(vertices.size() + item.vertexCount);
    WriteVertices(item, scope, mesh);
    if (call.program) AddExtras(*call.program, mesh);

    // Indices count from the call's first vertex. If the call starts at vertex 100 and the item at
    // 104, the mesh's index 0 becomes 4.
    std::uint32_t const base = item.firstVertex - call.firstVertex;
    std::size_t const first = indices.size();
    indices.resize(first + mesh.triangles.size());
    std::transform(mesh.triangles.begin(), mesh.triangles.end(), indices.begin() + static_cast<std::ptrdiff_t>(first),
                   [&](std::uint32_t index) { return index + base; });
    call.indexCount += static_cast<std::uint32_t>(mesh.triangles.size());
}

void Batches::Replace(DrawItem const& item, DrawScope const& scope, Mesh const& mesh) {
    // Only the plain vertices are written again; indices, extras and the item's slots stay as Add
    // left them. A mesh with more vertices than before would write over the next item's range.
    WriteVertices(item, scope, mesh);
    std::uint32_t const end = item.firstVertex + item.vertexCount;
    // An end of 0 means that nothing has changed yet. Changes at 40 to 44 and then at 10 to 14
    // give one range from 10 to 44, which also sends what lies between.
    changedFrom = changedTo == 0 ? item.firstVertex : std::min(changedFrom, item.firstVertex);
    changedTo = std::max(changedTo, end);
}

void Batches::WriteVertices(DrawItem const& item, DrawScope const& scope, Mesh const& mesh) {
    // Full opacity is 256, not 255, so that the shift by 8 leaves alpha as it was: 255 * 256 >> 8
    // is 255. At half opacity the factor is 128 and 255 becomes 127.
    auto const opacity = static_cast<unsigned>(std::clamp(scope.opacity, 0.f, 1.f) * 256);
    PlainVertex* out = vertices.data() + item.firstVertex;
    for (std::size_t i = 0; i < mesh.VertexCount(); ++i, ++out) {
        Vector2 const at = item.place({mesh.positions[i].x, mesh.positions[i].y});
        Color32 color = mesh.colors[i];
        // A shape that fades out cuts as it did before.
        if (item.role == DrawRole::Picture)
            color.a = static_cast<std::uint8_t>(color.a * opacity >> 8);
        else if (color.a > 0)
            color.a = 255;
        *out = {at.x, at.y, mesh.uv[0][i].x, mesh.uv[0][i].y, color, item.textureSlot, item.clipSlot, {}};
    }
}

void Batches::AddExtras(Program const& program, Mesh const& mesh) {
    // Programs that ask for nothing add nothing, so places in the extras can't be worked out from
    // vertex numbers; each call keeps its own start.
    if (program.extraCount == 0) return;
    for (std::size_t i = 0; i < mesh.VertexCount(); ++i) {
        Vertex const vertex = mesh.Get(i);
        std::array<Vector4, Program::extraNames.size()> const all{
            vertex.uv[0],
            vertex.uv[1],
            vertex.uv[2],
            vertex.uv[3],
            Vector4{vertex.normal.x, vertex.normal.y, vertex.normal.z, 0},
            vertex.tangent,
            Vector4{vertex.position.x, vertex.position.y, vertex.position.z, 1}};
        // Packed vertex by vertex in the order of the extra names, leaving out what the program
        // doesn't read. PointToVertices steps through them in the same order, so the two must
        // change together.
        for (std::size_t e = 0; e < all.size(); ++e)
            if (program.extras[e]) extras.push_back(all[e]);
    }
}

template <class T> static void Send(GLenum target, unsigned& buffer, std::vector<T> const& content) {
    if (!buffer) glGenBuffers(1, &buffer);
    glBindBuffer(target, buffer);
    // Gives the buffer new storage of the content's size, so it also works when the content has
    // grown since the last upload.
    glBufferData(target, static_cast<GLsizeiptr>(content.size() * sizeof(T)), content.data(), GL_DYNAMIC_DRAW);
}

void Batches::Upload() {
    // After a clear the sizes may differ, and glBufferSubData can't enlarge a buffer, so all is
    // sent. Otherwise the changed vertices are enough, since Replace keeps counts and indices.
    if (allChanged) {
        Send(GL_ARRAY_BUFFER, vertexBuffer, vertices);
        Send(GL_ELEMENT_ARRAY_BUFFER, indexBuffer, indices);
        if (!extras.empty()) Send(GL_ARRAY_BUFFER, extraBuffer, extras);
    } else if (changedTo > changedFrom) {
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(changedFrom * sizeof(PlainVertex)),
                        static_cast<GLsizeiptr>((changedTo - changedFrom) * sizeof(PlainVertex)),
                        vertices.data() + changedFrom);
    }
    allChanged = false;
    changedFrom = changedTo = 0;
}

static void SetProperties(unsigned program, Material const& material) {
    // Material textures take the units from maxTextures upwards, clear of the lower ones that
    // BindTextures fills for the call's own textures.
    int unit = Program::maxTextures;
    for (auto const& [name, value] : material.Properties()) {
        GLint const place = glGetUniformLocation(program, name.c_str());
        // A location below zero means the program has no active uniform of that name, so the
        // property is skipped and takes no texture unit.
        if (place < 0) continue;
        if (auto const* number = std::get_if<float>(&value))
            glUniform1f(place, *number);
        else if (auto const* vector = std::get_if<Vector4>(&value))
            glUniform4f(place, vector->x, vector->y, vector->z, vector->w);
        else if (auto const* color = std::get_if<Color>(&value))
            glUniform4f(place, color->r, color->g, color->b, color->a);
        else if (auto const& texture = std::get<std::shared_ptr<Texture const>>(value)) {
            unsigned const handle = texture->Handle();
            glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
            glBindTexture(GL_TEXTURE_2D, handle);
            glUniform1i(place, unit++);
        }
    }
}

// Shapes are counted in the stencil: what lies inside n of them is drawn where it says n.
static void CutOut(DrawRole role, int shapes) {
    bool const shape = role != DrawRole::Picture;
    if (!shape && shapes == 0) {
        glDisable(GL_STENCIL_TEST);
    } else {
        glEnable(GL_STENCIL_TEST);
        // An outermost shape has depth 0: beginning it raises the stencil from 0 to 1 where it is
        // drawn, pictures inside test for 1, and ending it tests for 0 + 1 and lowers it to 0
        // again. A nested shape does the same between 1 and 2.
        glStencilFunc(GL_EQUAL, role == DrawRole::EndsShape ? shapes + 1 : shapes, 0xff);
        glStencilOp(GL_KEEP, GL_KEEP, !shape ? GL_KEEP : role == DrawRole::BeginsShape ? GL_INCR : GL_DECR);
    }
    // Shapes write to the stencil and leave the colors on screen alone.
    auto const colors = static_cast<GLboolean>(!shape);
    glColorMask(colors, colors, colors, GL_FALSE); // the screen stays opaque
}

static void BindTextures(std::span<Texture const* const> textures) {
    for (std::size_t i = 0; i < textures.size(); ++i) {
        // The unit equals the texture's place in the call, which is the slot number written into
        // the vertices.
        unsigned const handle = textures[i]->Handle();
        glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + i));
        glBindTexture(GL_TEXTURE_2D, handle);
    }
}

static void SetClips(Program const& program, std::span<Clip const> clips) {
    std::array<Vector4, Program::maxClips> areas{};
    std::array<Vector2, Program::maxClips> softness{};
    for (std::size_t i = 0; i < clips.size(); ++i) {
        // Hard edges fade over the one pixel that they cut.
        Vector2 const soft = clips[i].softness;
        // A hard edge at x = 10 is sent as 9.5 with softness 1, and one at 20 on the far side as
        // 20.5. With a softness of 4 both area and softness pass unchanged. Each axis is decided
        // by itself.
        Vector2 const wider{soft.x < 1 ? 0.5f : 0, soft.y < 1 ? 0.5f : 0};
        Vector2 const low = clips[i].area.Min() - wider, high = clips[i].area.Max() + wider;
        areas[i] = {low.x, low.y, high.x, high.y};
        softness[i] = {std::max(soft.x, 1.f), std::max(soft.y, 1.f)};
    }
    glUniform4fv(program.clips, static_cast<GLsizei>(clips.size()), &areas[0].x);
    glUniform2fv(program.softness, static_cast<GLsizei>(clips.size()), &softness[0].x);
}

// While a buffer is bound, OpenGL takes these pointer arguments as byte offsets into it.
static void const* At(std::size_t bytes) { return reinterpret_cast<void const*>(bytes); }

// Where the program finds what each vertex says.
void Batches::PointToVertices(Program const& program, Call const& call) const {
    // The draw call of ES 3.0 has no base vertex, so the attributes themselves start at the call's
    // first vertex, which is what its indices count from.
    std::size_t const first = call.firstVertex * sizeof(PlainVertex);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), At(first + offsetof(PlainVertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), At(first + offsetof(PlainVertex, u)));
    // Normalized: a color byte of 255 reaches the program as 1.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(PlainVertex),
                          At(first + offsetof(PlainVertex, color)));
    // The integer form keeps slot numbers whole, so slot 3 arrives as 3. The four bytes are the
    // texture, the clip and the two unused ones.
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(PlainVertex), At(first + offsetof(PlainVertex, texture)));
    if (program.extraCount == 0) return;

    GLsizei const stride = program.extraCount * static_cast<GLsizei>(sizeof(Vector4));
    // Counted in vectors, not vertices. A program reading two extras has a stride of two vectors,
    // and its second extra starts one vector after the first.
    std::size_t extra = call.firstExtra;
    glBindBuffer(GL_ARRAY_BUFFER, extraBuffer);
    for (GLuint i = 0; i < Program::extraNames.size(); ++i) {
        if (!program.extras[i]) continue;
        // The attribute number follows the extra's place among all names, even though the data is
        // packed without the ones left out.
        glEnableVertexAttribArray(4 + i);
        glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, stride, At(extra++ * sizeof(Vector4)));
    }
}

void Batches::Issue(Call const& call) {
    // Without a program from its material, the call uses a plain one chosen by how many textures
    // it has and whether a clip limits it.
    Program const& program = call.program ? *call.program : Program::Plain(call.textureCount, call.clipped);
    BindTextures(std::span(call.textures).first(static_cast<std::size_t>(call.textureCount)));
    glUseProgram(program.handle);
    glUniform2f(program.screen, 2 / Screen::Size().x, 2 / Screen::Size().y);
    glUniform1f(program.cutOff, call.role == DrawRole::Picture ? 0.f : 0.5f);
    if (program.clips >= 0) SetClips(program, std::span(call.clips).first(static_cast<std::size_t>(call.clipCount)));
    if (call.program) {
        glUniform1f(program.time, static_cast<float>(Time::Now()));
        glUniform1f(program.unit, call.unit);
        SetProperties(program.handle, *call.material);
    } else {
        glUniform1f(program.density, Sprites::Density());
    }
    // Sets the stencil test and color mask anew for each call, so nothing depends on what the call
    // before left behind.
    CutOut(call.role, call.shapes);
    PointToVertices(program, call);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(call.indexCount), GL_UNSIGNED_INT,
                   At(call.firstIndex * sizeof(std::uint32_t)));
    // Attributes 0 to 3 stay enabled for all calls, but the extras are switched off again, as the
    // next program may not supply them.
    for (GLuint i = 0; i < Program::extraNames.size(); ++i)
        if (program.extras[i]) glDisableVertexAttribArray(4 + i);
}

// The first screen wants many pictures at once.
void Batches::ReadPictures() const {
    // A future from std::async waits in its destructor, so leaving this function waits for all the
    // reads. The map also keeps a texture used by several calls from being read twice at the same
    // time.
    std::map<Texture const*, std::future<void>> reading;
    for (Call const& call : calls)
        for (Texture const* const texture : std::span(call.textures).first(static_cast<std::size_t>(call.textureCount)))
            if (!reading.contains(texture) && texture->IsUnread())
                reading[texture] = std::async(std::launch::async, [texture] { texture->ReadNow(); });
}

void Batches::Draw() {
    ReadPictures();
    Upload();
    glViewport(0, 0, static_cast<GLsizei>(Screen::Size().x), static_cast<GLsizei>(Screen::Size().y));
    // Clearing obeys the color mask, and CutOut leaves alpha, and after a shape all colors, masked
    // off from the frame before.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_BLEND);
    // Blending for premultiplied alpha: the source color is added as it is, and what lies behind
    // is weakened by the source's alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Bound here as well because a partial upload touches the vertex buffer alone, while
    // glDrawElements reads indices from this binding.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    for (Call const& call : calls) Issue(call);
}
