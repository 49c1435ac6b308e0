/*
 * Shows a long list with widgets for just the lines in sight. SetCount sets the number of entries
 * and measures them; moving and arranging lead to UpdateRows, which frees rows that went out of
 * sight and fills their widgets anew for places that came in. A row has a Place along the list and
 * an Index, the entry it shows: in an endless list Place runs below 0 and past mCount, while Index
 * wraps round. mRows stays sorted by Place, which UpdateRows and MiddleIndex rely on.
 */
#include "engine/ui/ListView.h"
#include "engine/core/World.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {

// Columns stays at least 1 because lines are found by dividing by it. stod and stoi throw if a
// value doesn't begin with a number.
void ListView::SetProperty(const std::string &name, const std::string &value) {
    if (name == "row")
        RowLength = std::stod(value);
    else if (name == "atonce")
        AtOnce = std::stoi(value);
    else if (name == "columns")
        Columns = std::max(1, std::stoi(value));
    else if (name == "endless")
        Endless = value != "0";
    else
        ScrollView::SetProperty(name, value);
}

double ListView::Gap() const {
    return Place.Gap.value_or(Style().Gap.value_or(0));
}
double ListView::Pad() const {
    return Across ? Padding().Left : Padding().Top;
}
// Stretches rows so that AtOnce of them fill the window: with a window of 620, edges of 10, gaps
// of 10 and 5 rows, 560 is left and a row gets 112. RowLength is the least.
double ListView::RowSize() const {
    if (AtOnce <= 0) return RowLength;
    const double room = WindowLength() - 2 * Pad() - Gap() * (AtOnce - 1);
    return std::max(RowLength, std::floor(room / AtOnce));
}
double ListView::LineLength(int line) const {
    return mStarts.empty() ? RowSize() : mStarts[line + 1] - mStarts[line] - Gap();
}
double ListView::StartOf(int line) const {
    return (IsEndless() ? 0 : Pad()) + (mStarts.empty() ? line * (RowSize() + Gap()) : mStarts[line]);
}
// A gap belongs to the line before it. Offsets before the first line give -1 or less, which an
// endless list uses and UpdateRows clamps otherwise.
int ListView::LineAt(double offset) const {
    const double inside = offset - (IsEndless() ? 0 : Pad());
    if (mStarts.empty()) return int(std::floor(inside / (RowSize() + Gap())));
    return int(std::upper_bound(mStarts.begin(), mStarts.end() - 1, inside) - mStarts.begin()) - 1;
}

void ListView::SetCount(int count) {
    mCount = std::max(0, count);
    mStarts.clear();
    // LengthOf is asked here and not again, so changed lengths need another SetCount. This comes
    // before Measure, which reads mStarts.
    if (LengthOf && Columns == 1 && !Endless && mCount > 0) {
        mStarts.push_back(0);
        for (int i = 0; i < mCount; ++i) mStarts.push_back(mStarts.back() + LengthOf(i) + Gap());
    }
    Measure();
    if (mGoal.Index >= mCount) mGoal = {};
    FillAll();
    if (!IsEndless() && Offset() > MostOffset()) SetOffset(MostOffset());
    Refresh();
}
void ListView::Measure() {
    // Rounds up to whole lines: 7 entries in 3 columns make 3 lines, so the last is 2. Without
    // entries it is -1 and the length 0.
    const int last = (mCount + Columns - 1) / Columns - 1;
    const double end = Across ? Padding().Right : Padding().Bottom;
    mLength = last < 0 ? 0 : StartOf(last) + LineLength(last) + end;
}
// Rows keep their places, so that what is selected or pressed stays so.
void ListView::FillAll() {
    for (size_t i = 0; i < mRows.size() && mCount > 0; ++i) {
        Row &row = mRows[i];
        if (!row.Item || (!IsEndless() && row.Place >= mCount)) continue; // UpdateRows takes it away
        const Ref<Widget> item = row.Item;
        // The second % is for places below 0: with 10 entries, place -1 shows index 9. FreeRow
        // gets the old index, FillRow the new one.
        const int before = row.Index, index = row.Index = ((row.Place % mCount) + mCount) % mCount;
        if (FreeRow) World().Guard("list", [&] { FreeRow(*item, before); });
        if (FillRow) World().Guard("list", [&] { FillRow(*item, index); });
    }
    UpdateRows(true);
}
void ListView::Free(const Row &row) {
    if (!row.Item) return;
    if (FreeRow) World().Guard("list", [&] { FreeRow(*row.Item, row.Index); });
    mSpare.push_back(row.Item);
}

// Gives rows to the indices in sight; those that went out of sight come first.
void ListView::UpdateRows(bool refilled) {
    // mUpdating keeps a callback that moves the list from starting this again while mRows is half
    // built.
    if (mUpdating || WindowLength() <= 0 || !MakeRow) return;
    mUpdating = true;
    int first = 0, end = 0;
    if (mCount > 0) {
        const int lines = (mCount + Columns - 1) / Columns;
        first = LineAt(Offset());
        end = LineAt(Offset() + WindowLength()) + 1;
        if (!IsEndless()) {
            first = std::clamp(first, 0, lines - 1);
            end = std::clamp(end, first + 1, lines);
        }
        first *= Columns;
        end = IsEndless() ? end * Columns : std::min(end * Columns, mCount);
    }
    std::vector<Row> kept;
    bool changed = refilled;
    for (const Row &row : std::exchange(mRows, {})) {
        if (row.Item && row.Place >= first && row.Place < end) {
            kept.push_back(row);
            continue;
        }
        changed = true;
        Free(row);
    }
    size_t next = 0;
    // One pass is enough, since kept has the same rising order of places.
    for (int place = first; place < end && mCount > 0; ++place) { // a row that throws stops nothing else
        if (next < kept.size() && kept[next].Place == place) {
            mRows.push_back(kept[next++]);
            continue;
        }
        std::erase_if(mSpare, [](auto &spare) { return !spare; });
        Ref<Widget> item;
        if (mSpare.empty())
            World().Guard("list", [&] { item = MakeRow(Object()); });
        else {
            item = mSpare.back();
            mSpare.pop_back();
        }
        // No row was made; the place stays empty and is tried again at the next update.
        if (!item) continue;
        const int index = ((place % mCount) + mCount) % mCount;
        mRows.push_back({index, item, place});
        item->Object().SetActive(true);
        if (FillRow) World().Guard("list", [&] { FillRow(*item, index); });
        changed = true;
    }
    // Done last, so that a widget which moves from one place to another isn't switched off in
    // between.
    for (const Ref<Widget> &spare : mSpare)
        if (spare) spare->Object().SetActive(false);
    mUpdating = false;
    if (changed) Refresh();
    if (changed) RowsChanged();
}

void ListView::OnMoved() {
    UpdateRows();
}
void ListView::OnArranged() {
    Measure(); // only now it knows its gaps and edges
    // A goal from ScrollTo is used once, and before UpdateRows, so that rows are made for the
    // right place.
    if (mGoal.Index >= 0) SetOffset(OffsetFor(std::exchange(mGoal, {})));
    UpdateRows();
    const Edges pad = Padding();
    const double side = Across ? pad.Top : pad.Left;
    const double across =
        Across ? Bounds().Height - pad.Top - pad.Bottom : Bounds().Width - pad.Left - pad.Right;
    // 340 wide with edges of 10, gaps of 10 and 3 columns gives cells of (320 - 20) / 3 = 100.
    const double cell = (across - Gap() * (Columns - 1)) / Columns;
    for (const Row &row : mRows) {
        if (!row.Item) continue;
        // Rounds down and not towards 0: with 3 columns, place -1 is line -1, column 2.
        const int line = int(std::floor(double(row.Place) / Columns)), column = row.Place - line * Columns;
        const double along = StartOf(line), aside = side + column * (cell + Gap());
        const double length = LineLength(IsEndless() ? 0 : line);
        Put(*row.Item, Across ? Rect{along, aside, length, cell} : Rect{aside, along, cell, length});
    }
}

Widget *ListView::RowOf(int index) const {
    for (const Row &row : mRows)
        if (row.Index == index) return row.Item.Get();
    return nullptr;
}
int ListView::IndexOf(const Widget &item) const {
    for (const Row &row : mRows)
        if (row.Item.Get() == &item) return row.Index;
    return -1;
}
// The first row whose line, with its gap, reaches past the middle; with several columns that is
// the line's first. Without rows it is -1.
int ListView::MiddleIndex() const {
    const double middle = Offset() + WindowLength() / 2;
    for (const Row &row : mRows) {
        const int line = int(std::floor(double(row.Place) / Columns));
        if (middle < StartOf(line) + LineLength(IsEndless() ? 0 : line) + Gap()) return row.Index;
    }
    return mRows.empty() ? -1 : mRows.back().Index;
}

// Brings the point Pivot of the row to the point Place of the window, both as fractions: a row at
// 600, 50 long, with 0.5 for both and a window of 200 gives 600 + 25 - 100 = 525.
double ListView::OffsetFor(const Goal &goal) const {
    int line = goal.Index / Columns;
    const double length = LineLength(IsEndless() ? 0 : line);
    const double offset = StartOf(line) + goal.Pivot * length - goal.Place * WindowLength();
    if (!IsEndless()) return std::clamp(offset, 0., MostOffset());
    // The next time that it comes by, in the way that the reel turns; the nearest one of a reel that stands.
    const double turn = mCount * (RowSize() + Gap()), turns = (Offset() + Speed() * 0.5 - offset) / turn;
    // With a turn of 600, offset 120 and the list at 1000, Speed 400 gives 1.8 turns, so 2 and
    // 1320; standing still gives 1.47, so 1 and 720.
    return offset + (Speed() > 0   ? std::ceil(turns)
                     : Speed() < 0 ? std::floor(turns)
                                   : std::round(turns)) *
                        turn;
}
void ListView::ScrollTo(int index, double place, double pivot) {
    if (index < 0 || index >= mCount) return;
    // Without a window length there is nothing to reckon with, so the goal waits for OnArranged; a
    // later one replaces it.
    if (WindowLength() <= 0)
        mGoal = {index, place, pivot};
    else
        SetOffset(OffsetFor({index, place, pivot}));
}
// An index out of range does nothing, and done isn't called then.
void ListView::GlideToRow(int index, double seconds, double place, double pivot, std::function<void()> done) {
    if (index < 0 || index >= mCount) return;
    GlideTo(OffsetFor({index, place, pivot}), seconds, std::move(done));
}

} // namespace Engine
