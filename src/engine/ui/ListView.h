#pragma once
#include "engine/ui/ScrollView.h"

namespace Engine {

// A long list or grid that makes only the rows in sight, and uses them again for others while it scrolls.
//
//     list->MakeRow = [this](SceneObject &parent) { return NewsRow(parent).Root.Get(); };
//     list->FillRow = [this](Widget &row, int index) { ... };
//     list->SetCount(news.size());
//
// A row is given to another index without being destroyed. So whatever arrives late, such as a picture, first
// asks whether the row still wants it: if (list->IndexOf(row) != index) return;
class ListView : public ScrollView {
public:
    std::function<Widget *(SceneObject &parent)> MakeRow;
    std::function<void(Widget &row, int index)> FillRow;
    std::function<void(Widget &row, int index)> FreeRow; // it leaves this index: give back what it holds
    std::function<double(int index)> LengthOf;           // where rows differ
    double RowLength = 88;                               // height, or width when it scrolls across
    int AtOnce = 0;                                      // they grow until so many fill the window
    int Columns = 1;                                     // more: a grid
    bool Endless = false;                                // a reel: the first follows the last

    Event<> RowsChanged; // others are in sight now, or they show something else

    int Count() const { return mCount; }
    // Fills all rows in sight anew; each stays where it is. Data may come before the list is shown.
    void SetCount(int count);
    void FillAgain() { SetCount(mCount); } // also after a change of language, by itself

    struct Row {
        int Index;
        Ref<Widget> Item;
        int Place; // counts on where an endless list begins again
    };
    const std::vector<Row> &Visible() const { return mRows; } // in order
    Widget *RowOf(int index) const;                           // nullptr: not in sight
    int IndexOf(const Widget &row) const;                     // -1: not in use
    int MiddleIndex() const; // what stands in the middle of the window; -1: nothing

    // Brings the point `pivot` (0 its start .. 1 its end) of a row to the point `place` of the window.
    void ScrollTo(int index, double place = 0, double pivot = 0);
    void GlideToRow(int index, double seconds, double place = 0, double pivot = 0,
                    std::function<void()> done = {});

    void SetProperty(const std::string &name, const std::string &value) override;
    bool PlacesChildren() const override { return true; }
    void OnArranged() override;

protected:
    void OnMoved() override;
    bool IsEndless() const override { return Endless && mCount > 0; }

private:
    struct Goal {
        int Index = -1;
        double Place = 0, Pivot = 0;
    };
    double Gap() const;
    double Pad() const;
    double RowSize() const; // where all are alike
    void Measure();
    double StartOf(int line) const; // of a row of cells, from the beginning of the content
    double LineLength(int line) const;
    int LineAt(double offset) const;
    double OffsetFor(const Goal &goal) const;
    void Free(const Row &row);
    void UpdateRows(bool refilled = false);
    void FillAll();

    int mCount = 0;
    std::vector<double> mStarts; // where LengthOf says so
    std::vector<Row> mRows;
    std::vector<Ref<Widget>> mSpare;
    Goal mGoal; // asked for before there was a window
    bool mUpdating = false;
};

} // namespace Engine
