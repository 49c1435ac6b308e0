#include "engine/render/GlMesh.h"
#include <GLES3/gl3.h>

namespace Engine {

GlMesh::GlMesh(size_t vertexSize, const std::vector<Attribute> &attributes, size_t instanceSize)
    : mVertexSize(vertexSize), mInstanceSize(instanceSize) {
    glGenVertexArrays(1, &mArray);
    glGenBuffers(3, mBuffers);
    glBindVertexArray(mArray);
    for (auto &a : attributes) {
        const GLenum types[] = {GL_FLOAT, GL_UNSIGNED_BYTE, GL_UNSIGNED_BYTE, GL_UNSIGNED_SHORT};
        glBindBuffer(GL_ARRAY_BUFFER, mBuffers[a.PerInstance]);
        glEnableVertexAttribArray(a.Location);
        glVertexAttribPointer(a.Location, a.Components, types[a.Type],
                              a.Type == Attribute::NormalizedByte || a.Type == Attribute::NormalizedShort,
                              GLsizei(a.PerInstance ? instanceSize : vertexSize),
                              reinterpret_cast<const void *>(a.Offset));
        if (a.PerInstance) glVertexAttribDivisor(a.Location, 1);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mBuffers[2]);
    glBindVertexArray(0);
}

GlMesh::~GlMesh() {
    glDeleteBuffers(3, mBuffers);
    glDeleteVertexArrays(1, &mArray);
}

static void Fill(GLenum target, unsigned buffer, const void *data, size_t bytes) {
    glBindBuffer(target, buffer);
    glBufferData(target, GLsizeiptr(bytes), data, GL_DYNAMIC_DRAW);
}

void GlMesh::SetVertices(const void *data, size_t count) {
    Fill(GL_ARRAY_BUFFER, mBuffers[0], data, count * mVertexSize);
    mVertices = count;
}

void GlMesh::SetInstances(const void *data, size_t count) {
    Fill(GL_ARRAY_BUFFER, mBuffers[1], data, count * mInstanceSize);
    mInstances = count;
}

void GlMesh::SetIndices(const unsigned *data, size_t count) {
    glBindVertexArray(mArray);
    Fill(GL_ELEMENT_ARRAY_BUFFER, mBuffers[2], data, count * sizeof *data);
    glBindVertexArray(0);
    mIndices = count;
}

void GlMesh::Draw() const {
    glBindVertexArray(mArray);
    if (mIndices)
        glDrawElements(GL_TRIANGLES, GLsizei(mIndices), GL_UNSIGNED_INT, nullptr);
    else
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(mVertices));
}

void GlMesh::DrawStrip(int vertices) const {
    glBindVertexArray(mArray);
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, vertices, GLsizei(mInstances));
}

} // namespace Engine
