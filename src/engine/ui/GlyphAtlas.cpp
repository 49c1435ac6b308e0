#include "engine/ui/GlyphAtlas.h"
#include "engine/core/Log.h"
#include "engine/ui/Fonts.h"
#include <algorithm>

namespace Engine {

GlyphAtlas::Cell GlyphAtlas::Find(uint16_t face, uint32_t id, double pixels, int quarter) {
    // Sizes in quarters of a pixel: 16 bits. Glyph numbers have 16, faces few.
    const uint64_t key = uint64_t(face) << 40 | uint64_t(id) << 20 | uint64_t(pixels * 4) << 2 | quarter;
    auto [known, isNew] = mCells.try_emplace(key);
    Cell &cell = known->second;
    if (!isNew) return cell;
    const Fonts::Bitmap bitmap = Fonts::Shared().Draw(face, id, pixels, quarter);
    if (!bitmap.Width || !bitmap.Height) return cell;
    if (mX + bitmap.Width + 1 > mSize) {
        mX = 1;
        mY += mRowHeight + 1;
        mRowHeight = 0;
    }
    if (mY + bitmap.Height + 1 > mSize || bitmap.Width + 2 > mSize) {
        if (!mOverflowed && mSize == MostSize && mSinceRenewed < 2)
            Log(LogKind::Warning, "More letters on one screen than can be drawn.");
        mOverflowed = true;
        mCells.erase(known);
        return {};
    }
    for (int y = 0; y < bitmap.Height; ++y)
        std::copy_n(bitmap.Coverage.data() + size_t(y) * bitmap.Width, bitmap.Width,
                    mCoverage.data() + size_t(mY + y) * mSize + mX);
    cell = {uint16_t(mX),         uint16_t(mY),       uint16_t(bitmap.Width), uint16_t(bitmap.Height),
            int16_t(bitmap.Left), int16_t(bitmap.Top)};
    if (mFirstChanged == mLastChanged) mFirstChanged = mY;
    mFirstChanged = std::min(mFirstChanged, mY);
    mLastChanged = std::max(mLastChanged, mY + bitmap.Height);
    mX += bitmap.Width + 1;
    mRowHeight = std::max(mRowHeight, bitmap.Height);
    return cell;
}

void GlyphAtlas::Renew() {
    if (mSinceRenewed < 60 || mSize < 2048) mSize = std::min(2 * mSize, MostSize);
    mCells.clear();
    mCoverage.assign(size_t(mSize) * mSize, 0);
    mX = mY = 1;
    mRowHeight = mFirstChanged = mLastChanged = mSinceRenewed = 0;
    mNew = true;
    mOverflowed = false;
}

GlyphAtlas::Change GlyphAtlas::TakeChange() {
    const Change change{mNew, mNew ? 0 : mFirstChanged, mNew ? mSize : mLastChanged - mFirstChanged};
    mNew = false;
    mFirstChanged = mLastChanged = 0;
    return change;
}

} // namespace Engine
