#pragma once
#include <cstddef>
#include <vector>

namespace Engine {

// A vertex array with its buffers: what both the scene and the interface draw from. Needs a current context.
class GlMesh {
public:
    struct Attribute {
        int Location, Components;
        enum { Float, Byte, NormalizedByte, NormalizedShort } Type;
        size_t Offset;
        bool PerInstance = false;
    };
    // Vertices (or instances) of the given size in bytes.
    GlMesh(size_t vertexSize, const std::vector<Attribute> &attributes, size_t instanceSize = 0);
    ~GlMesh();
    GlMesh(const GlMesh &) = delete;

    void SetVertices(const void *data, size_t count);
    void SetIndices(const unsigned *data, size_t count);
    void SetInstances(const void *data, size_t count);
    void Draw() const;                  // triangles, by indices where there are any
    void DrawStrip(int vertices) const; // a triangle strip for each instance

private:
    unsigned mArray = 0, mBuffers[3] = {};
    size_t mVertexSize, mInstanceSize, mVertices = 0, mIndices = 0, mInstances = 0;
};

} // namespace Engine
