/*
 * Draws the flat shapes that the painter has collected, in as few calls as their order allows.
 * flushPainter() goes through the batches, addToRuns() moves small pictures onto a shared sheet
 * and joins neighbouring batches into runs, and drawRuns() uploads the corners and draws the runs.
 */
#include "engine/render/gl/canvas.h"

#include <GLES3/gl3.h>

#include <algorithm>

namespace engine {

void Canvas::flushPainter()
{
    const std::vector<Painter::Batch>& batches = painter_.batches();
    if (batches.empty())
        return;
    // A copy, because addToRuns() rewrites texture coordinates in it.
    points_ = painter_.vertices();
    for (size_t i = 0; i < batches.size(); ++i) {
        // A batch's corners reach up to the first one of the next batch, so the batches must be in
        // the order of their corners.
        const size_t end = i + 1 < batches.size() ? batches[i + 1].firstVertex : points_.size();
        const auto points = std::span(points_).first(end).subspan(batches[i].firstVertex);
        if (addToRuns(batches[i], points))
            continue;
        // The runs so far refer to places on the sheet, so they are drawn before it is cleared.
        // The refused batch still has its old coordinates and can be added again.
        drawRuns();
        store_.clearSheet();
        addToRuns(batches[i], points);
    }
    drawRuns();
    painter_.clear();
}

// Returns false if the sheet has no room left for the batch's picture and has to be cleared first.
bool Canvas::addToRuns(const Painter::Batch& batch, std::span<Painter::Point> points)
{
    // A picture that is still being decoded shows a little later, so that no frame waits for it.
    if (target_ == Target::Window && batch.picture && !batch.picture->isAtHand())
        return true;
    // The small margin forgives rounding at the edges. A repeating picture can't lie on the sheet,
    // where its neighbours would show instead.
    const bool repeats = std::ranges::any_of(points, [](const Painter::Point& point) {
        return std::max(std::abs(point.uv.x - 0.5f), std::abs(point.uv.y - 0.5f)) > 0.501f;
    });
    Run run{batch.picture ? batch.picture : white_, repeats, batch.clip, batch.first, batch.count};
    if (!repeats && GlStore::suitsSheet(*run.picture)) {
        if (const std::optional<Rect> place = store_.placeOnSheet(run.picture)) {
            // With a place at x 0.25 of width 0.125, the coordinate 0.5 becomes 0.3125.
            for (Painter::Point& point : points)
                point.uv = {place->x + point.uv.x * place->width,
                            place->y + point.uv.y * place->height};
            run.picture = nullptr;
        } else if (store_.mayClearSheet())
            return false;
    }
    // If a batch between the two runs was left out, they can't be drawn in one call.
    const bool followsOn = !runs_.empty() && runs_.back().first + runs_.back().count == run.first;
    // Only runs on the sheet with equal clips are joined. A run from 0 with 6 indices is followed
    // by one that starts at 6.
    if (followsOn && !run.picture && !runs_.back().picture &&
        SDL_RectEquals(&runs_.back().clip, &run.clip))
        runs_.back().count += run.count;
    else
        runs_.push_back(run);
    return true;
}

void Canvas::drawRuns()
{
    glUniform2f(programs_.useForWidgets().screen, float(width_), float(height_));
    glBindVertexArray(flat_.array);
    glBindBuffer(GL_ARRAY_BUFFER, flat_.vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(std::span(points_).size_bytes()), points_.data(),
                 GL_STREAM_DRAW);
    // The indices still come from the painter, so it may be cleared only after this.
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(std::span(painter_.indices()).size_bytes()),
                 painter_.indices().data(), GL_STREAM_DRAW);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    setBlending(Blending::Alpha);
    // Leaves `runs_` empty for the batches that follow a clearing of the sheet.
    for (const Run& run : std::exchange(runs_, {})) {
        if (run.picture)
            store_.bind(run.picture,
                        run.repeats ? GlStore::Sampling::Repeated : GlStore::Sampling::Flat);
        else
            store_.bindSheet();
        setClip(run.clip);
        drawTriangles(size_t(run.first), size_t(run.count));
    }
}

}
