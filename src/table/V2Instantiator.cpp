/*
 * Builds a complete table for a game type from its TableData: simulated balls and solids, their
 * drawn counterparts, cameras and triggers. InstantiateTable removes the old table, lets
 * TableBuilder fill an inactive object, activates it and only then announces it through
 * OnInitialized. Each ball exists twice, as a body below the table and as a drawn object below
 * RenderedTable, linked by V2Ball's RenderedBall. Which components a ball gets depends on its name
 * and the game type.
 */
#include "table/V2Instantiator.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/render/DetailLevels.h"
#include "engine/render/LineRenderer.h"
#include "engine/ui/Interface.h"
#include "table/BallInfo.h"
#include "table/CaromBallTrace.h"
#include "table/CueAndCameras.h"
#include "table/PotLight.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableData.h"
#include "table/TableLayers.h"
#include "table/V2Ball.h"
#include "table/V2CaromBall.h"
#include "table/V2CueBall.h"
#include "table/V2PoolBall.h"
#include "table/V2SnookerBall.h"
#include "table/V2Table.h"
#include "table/V2TableCamController.h"
#include "table/V2TableLODController.h"
#include "table/look/TableLook.h"

namespace Ordova {
using namespace Engine;
using OrdovaNetwork::CaromBallType;
namespace {

// Everything is built below an object that is switched off, so that nothing comes to life before it is whole.
class TableBuilder {
public:
    TableBuilder(SceneObject &table, GameType type, uint64_t rackSeed)
        : mTable(table), mType(type), mData(TableData::Of(type)), mPlaces(mData.RackByHand(rackSeed)),
          mDrawn(table.Child("RenderedTable")) {}

    void Build() {
        // Changes the solver of the whole world, not only of this table.
        mData.Feel.ApplyTo(mTable.World().Get<PhysicsScene>().Solver);
        auto &table = mTable.Add<V2Table>();
        table.Discipline = mType;
        table.DrawnTable = mDrawn;
        table.InActiveBallBed = mTable.Child("InActiveBallBed");
        // Puts the bed three table lengths along x and 20 units down: for a table 20 long, at x =
        // 60.
        table.InActiveBallBed->Transform.LocalPosition = {3 * mData.Geometry.Length, -20, 0};
        table.ScaledComponentsContainer = mTable.Child("ScaledComponentsContainer");
        table.ScaledComponentsContainer->Transform.LocalScale = Vector3(mData.Geometry.RenderScale);
        table.RenderedBase = table.ScaledComponentsContainer->Child("RenderedBase");
        table.RenderedBase->Add<BoxCollider>(
            [&](BoxCollider &box) { box.Size = {mData.Geometry.Length, 0.1, mData.Geometry.Width}; });
        BuildTableLook(mDrawn, mType);
        // Balls come before BuildParts, which takes the first of them for the camera and counts
        // them for the indicators.
        for (const std::string &name : mData.BallNames) table.Balls.push_back(BuildBall(name));
        BuildParts(table);
        BuildSolids();
    }

private:
    void BuildParts(V2Table &table) {
        auto &cameras = mTable.Add<V2TableCamController>();
        // The first entry of BallNames has to be the white ball.
        cameras.WhiteBall = table.Balls.front()->Find<V2Ball>()->RenderedBall->Object();
        BuildTableCameras(mTable, mData.Geometry, cameras);
        if (IsPocketless(mType))
            mTable.Add<CaromBallTrace>([this](CaromBallTrace &trace) {
                trace.WhiteGhostBall = BuildTraceBall(mDrawn, mType, int(CaromBallType::White));
                trace.YellowGhostBall = BuildTraceBall(mDrawn, mType, int(CaromBallType::Yellow));
                trace.RedGhostBall = BuildTraceBall(mDrawn, mType, int(CaromBallType::Red));
            });
        // BallInfo is left out for eight-ball, for tables without pockets and in a world that has
        // no Interface.
        if (mType != GameType::EightBall && mData.Geometry.HasPockets() && mTable.World().Try<Interface>())
            mTable.Add<BallInfo>();
        // One ball, the cue ball, is left out of the count: 16 balls give 15.
        if (mData.Geometry.HasPockets()) BuildBallIndicators(mDrawn, mType, int(table.Balls.size()) - 1);
        mDrawn.Add<PotLight>();
        std::vector<DetailLevels *> levels;
        // Collected last, so that the detail levels of everything drawn so far are found; any
        // added below mDrawn later would be missing from the controller.
        mDrawn.FindAll(levels);
        mTable.Add<V2TableLODController>().LodGroups.assign(levels.begin(), levels.end());
    }

    SceneObject &BuildBall(const std::string &name) {
        SceneObject &ball = mTable.Child(name), &drawn = mDrawn.Child("Rendered" + name);
        ball.Tag = "Ball";
        ball.Layer = TableLayers::Balls;
        // at() throws if the rack has no place for a name in BallNames, so the two must agree.
        ball.Transform.LocalPosition = mPlaces.at(name);
        ball.Add<SphereBody>([&](SphereBody &body) {
            body.SetRadius(mData.Geometry.BallRadius);
            body.SetDrag(mData.Feel.Drag);
            body.SetAngularDrag(mData.Feel.AngularDrag);
        });
        ball.Add<AudioSource>();
        V2Ball &body = ball.Add<V2Ball>();
        body.RenderedBall = drawn.Add<SynchronizedRenderObject>();
        // Only the address is kept, so the TableData must outlive the balls, not just this
        // builder.
        body.Response.Curves = &mData.Curves;
        body.Response.spinLoseMultiplier = mData.Feel.SpinLoseMultiplier;
        const bool isCueBall = name == "BallWhite" || name == "BallYellow";
        if (isCueBall) {
            ball.Add<V2CueBall>();
            // V2CueBall::OnStart looks for this line on the drawn ball.
            drawn.Add<LineRenderer>();
        }
        if (IsPocketless(mType)) {
            // BallType must be set before Identify is called below, because V2CaromBall returns it
            // as its id.
            ball.Add<V2CaromBall>().BallType = name == "BallWhite"    ? CaromBallType::White
                                               : name == "BallYellow" ? CaromBallType::Yellow
                                                                      : CaromBallType::Red;
            if (isCueBall) drawn.Child("Trail").Add<TrailRenderer>();
        } else if (!isCueBall) {
            if (IsSnooker(mType))
                ball.Add<V2SnookerBall>();
            else
                ball.Add<V2PoolBall>();
        }
        auto *kind = ball.Find<DisciplineBall>();
        // The cue ball of pool or snooker has no DisciplineBall and gets id 0, which also keeps it
        // from being turned by NumberUp.
        const int id = kind ? kind->Identify() : 0;
        if (IsPool(mType) && id) ball.Transform.LocalRotation = NumberUp(id);
        DressBall(drawn, mType, id);
        return ball;
    }
    // Numbers are painted on both ends of a ball's z axis: they look up and towards whoever breaks, each a
    // little differently, as a hand racks them.
    static Quaternion NumberUp(int id) {
        // The tilt comes from the id alone, so a ball looks the same on every build. For id 1, x
        // is -0.6 + 0.2 * 0.68 = -0.46 and z about -0.05. The second vector has no height while
        // the first has 1, so they are never parallel and LookRotation always has a defined
        // result.
        const Vector3 number{-0.6 + 0.2 * std::sin(id * 2.4), 1, 0.4 * std::cos(id * 1.7)};
        return LookRotation(number, {1, 0, 0.6 * std::sin(id * 5.1)});
    }

    void BuildSolids() {
        for (const TablePart &part : mData.Parts()) {
            SceneObject &solid = mTable.Child(part.Name);
            // V2CueBall::OnContact tells cushions by the tag "Border", so the tags in the data
            // matter to the rules.
            solid.Tag = part.Tag;
            solid.Layer = part.Layer;
            solid.Add<SolidCollider>().Shape = part.Shape;
        }
        for (const TriggerBox &box : mData.Triggers()) {
            SceneObject &trigger =
                mTable.Child(box.Owner ? "PocketTrigger" + std::to_string(box.Owner) : "RoomFloor");
            trigger.Tag = box.Owner ? "Pocket" : "RoomFloor";
            // Corners become centre and size: from 2 to 6 along an axis gives centre 4 and size 4.
            trigger.Transform.LocalPosition = (box.Min + box.Max) * 0.5;
            trigger.Add<BoxCollider>([&](BoxCollider &collider) {
                collider.Size = box.Max - box.Min;
                collider.IsTrigger = true;
            });
        }
    }

    SceneObject &mTable;
    const GameType mType;
    // Members are initialised in the order of declaration, and mPlaces is computed from mData, so
    // this must stay above it.
    const TableData &mData;
    const std::map<std::string, Vector3> mPlaces;
    SceneObject &mDrawn;
};
} // namespace

void V2Instantiator::InstantiateTable(GameType gameType, uint64_t rackSeed) {
    DestroyCurrentTable();
    SceneObject &table = Object().Child("Table", false);
    SelectedTable = table;
    TableBuilder(table, gameType, rackSeed).Build();
    CurrentRenderedBase = table.Find<V2Table>()->RenderedBase;
    // Components come to life here, after all references between them are set; listeners of
    // OnInitialized then meet an active table.
    table.SetActive(true);
    OnInitialized(gameType);
}
void V2Instantiator::DestroyCurrentTable() {
    if (!SelectedTable) return;
    SelectedTable->SetActive(false); // gone for everybody at once, freed at the end of the frame
    SelectedTable->Destroy();
    SelectedTable = nullptr;
}
} // namespace Ordova
