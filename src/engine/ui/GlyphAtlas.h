#pragma once
#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace Engine {

// One picture with all letters and icons that were drawn lately, so that a whole screen is drawn at once.
// When it is full it says so: then whoever draws empties it and draws the picture again, with only the
// letters that are on the screen now. It grows when even those don't fit.
class GlyphAtlas {
public:
    struct Cell {
        uint16_t X = 0, Y = 0, Width = 0, Height = 0; // pixels of the atlas
        int16_t Left = 0, Top = 0;                    // right of and above the glyph's origin
    };
    Cell Find(uint16_t face, uint32_t id, double pixels, int quarter);

    bool Overflowed() const { return mOverflowed; }
    void Renew(); // empty; larger if it was emptied only just before
    void EndPicture() { mSinceRenewed = mSinceRenewed < 1000 ? mSinceRenewed + 1 : mSinceRenewed; }

    int Size() const { return mSize; }
    const std::vector<uint8_t> &Coverage() const { return mCoverage; }
    // Rows that changed since the last call, and whether the whole picture is a new one.
    struct Change {
        bool All;
        int FirstRow, RowCount;
    };
    Change TakeChange();

private:
    static constexpr int LeastSize = 1024, MostSize = 4096;
    int mSize = LeastSize, mX = 1, mY = 1, mRowHeight = 0, mSinceRenewed = 1000;
    int mFirstChanged = 0, mLastChanged = 0; // rows
    bool mNew = true, mOverflowed = false;
    std::vector<uint8_t> mCoverage = std::vector<uint8_t>(size_t(LeastSize) * LeastSize);
    std::unordered_map<uint64_t, Cell> mCells;
};

} // namespace Engine
