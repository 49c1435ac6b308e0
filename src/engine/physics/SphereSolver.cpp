/*
 * Moves spheres through a step by jumping from one impact to the next. Step applies the forces,
 * then asks NextEvent for the earliest meeting, carries all spheres in play straight to that
 * moment and resolves it, until the step's time is used up. Gravity goes into the velocity in one
 * lump, which keeps the paths between impacts straight and lets them be solved in closed form.
 * LookAhead has to run before FindHole, and FindHole before whatever asks for the floor, since
 * each reads what the one before it stored. Known touches outlast the step and name spheres by
 * index, so the order of Spheres must stay the same between steps.
 */
#include "engine/physics/SphereSolver.h"
#include "engine/physics/Meeting.h"
#include <algorithm>
#include <utility>

namespace Engine {
static constexpr double Tiny = 1e-9;
static constexpr double Resting = 1e-6;   // a sphere this little above a floor lies on it
static constexpr double Ledge = 0.05;     // a floor may be this much higher than a sphere's lowest point
static constexpr double LowFlight = 0.02; // up to here a sphere still counts as rolling when it meets a wall
static constexpr double BackInset = 0.1;  // how far the back of a hole stands in
static constexpr double PairGap = 1;      // pairs farther apart than this are left out
// Beyond TiringImpacts nothing bounces any more, so that a jammed group loses its energy; beyond
// MostImpacts the rest of the step is dropped.
static constexpr int MostImpacts = 20000, TiringImpacts = 300; // in one step

// An impulse on a point of a sphere, arm from its centre.
static void Strike(Sphere &s, Vector3 impulse, Vector3 arm) {
    s.Velocity += impulse;
    // A solid ball of mass 1 has the moment of inertia 0.4 R², so with R = 0.5 the factor is 1 /
    // 0.1 = 10. A zero arm leaves the spin as it is.
    s.AngularVelocity += glm::cross(arm, impulse) * (1 / (0.4 * s.Radius * s.Radius));
    s.Asleep = false;
}
static bool IsStill(const Sphere &s) {
    // The exact comparison works because friction in ApplyForces sets the last bit of speed and
    // spin to exactly 0.
    return s.Velocity == Vector3(0) && s.AngularVelocity == Vector3(0);
}

void Sphere::AddImpulse(Vector3 impulse) {
    Velocity += impulse;
    Asleep = false;
}
void Sphere::AddTorqueImpulse(Vector3 impulse) {
    AngularVelocity += impulse * (1 / (0.4 * Radius * Radius));
    const double spin = Length(AngularVelocity);
    // Shortens the spin but keeps its axis. Strike doesn't apply this cap, so impacts may exceed
    // it.
    if (spin > MaxAngularVelocity) AngularVelocity *= MaxAngularVelocity / spin;
    Asleep = false;
}

// ---- geometry ----
// Cuts everything out of the first floor, each time on the side where least is lost. Spheres inside what is
// left meet nothing but it and each other, and need no further look.
void SphereSolver::SetStill(StillGeometry still) {
    mStill = std::move(still);
    mClear = mStill.Floors.empty() ? Floor{} : mStill.Floors.front();
    auto cut = [&](double minX, double maxX, double minZ, double maxZ) {
        Floor &c = mClear;
        // A rectangle that misses what is left, or only shares its border, costs nothing; a wall
        // along the floor's edge is such a case.
        if (maxX <= c.MinX || minX >= c.MaxX || maxZ <= c.MinZ || minZ >= c.MaxZ) return;
        const double length = c.MaxX - c.MinX, width = c.MaxZ - c.MinZ;
        // The area given up by moving each of the four sides past the rectangle. On a floor of
        // 0..10 by 0..4, something at x 8..9 and z 1..2 would cost 36, 8, 20 or 30, so MaxX
        // becomes 8.
        const double lost[] = {(maxX - c.MinX) * width, (c.MaxX - minX) * width, (maxZ - c.MinZ) * length,
                               (c.MaxZ - minZ) * length};
        switch (std::min_element(lost, lost + 4) - lost) {
        case 0: c.MinX = maxX; break;
        case 1: c.MaxX = minX; break;
        case 2: c.MinZ = maxZ; break;
        default: c.MaxZ = minZ;
        }
    };
    auto cutRound = [&](Vector3 middle, double radius) {
        cut(middle.x - radius, middle.x + radius, middle.z - radius, middle.z + radius);
    };
    for (const Wall &w : mStill.Walls) {
        // A slanting wall is cut out with the whole rectangle around it.
        const Vector3 end = w.Start + w.Along * w.Length;
        cut(std::min(w.Start.x, end.x), std::max(w.Start.x, end.x), std::min(w.Start.z, end.z),
            std::max(w.Start.z, end.z));
    }
    for (const Post &p : mStill.Posts) cutRound(p.Centre, p.Radius);
    for (const Hole &h : mStill.Holes) {
        cutRound(h.Centre, h.Radius);
        // The far end of the mouth, which lies against Out from the centre. Both circles are
        // needed, as FindHole also looks for spheres in the mouth.
        cutRound(h.Centre - h.Out * h.MouthLength, h.MouthWidth / 2);
    }
    // Other floors are cut out whatever their height, because FloorUnder answers with mClear
    // before it looks at them.
    for (size_t i = 1; i < mStill.Floors.size(); ++i)
        cut(mStill.Floors[i].MinX, mStill.Floors[i].MaxX, mStill.Floors[i].MinZ, mStill.Floors[i].MaxZ);
    // NoticeTriggers passes over spheres in the clear, so a box that rises above this floor must
    // not lie within it.
    for (const TriggerBox &t : mStill.Triggers)
        if (t.Max.y > mClear.Height) cut(t.Min.x, t.Max.x, t.Min.z, t.Max.z);
}
bool SphereSolver::InTheClear(const Vector3 &p, double radius) const {
    return p.x - radius > mClear.MinX && p.x + radius < mClear.MaxX && p.z - radius > mClear.MinZ &&
           p.z + radius < mClear.MaxZ && p.y > mClear.Height;
}
// Sets Hole when the sphere is over the opening, against the back or in the mouth, but OverHole
// only for the first two: in the mouth there is still a floor to roll on. If several holes match,
// the last one counts.
void SphereSolver::FindHole(int i) {
    Sphere &s = Spheres[i];
    s.Hole = -1;
    s.OverHole = false;
    // The fields are cleared first, so a sphere that has rolled away into the clear doesn't keep
    // its old hole.
    if (!mBusy[i]) return;
    for (const Hole &h : mStill.Holes) {
        const Vector3 from{s.Position.x - h.Centre.x, 0, s.Position.z - h.Centre.z};
        const double square = glm::dot(from, from), region = h.Radius + h.MouthLength + h.MouthWidth / 2;
        // A cheap rejection: the circle holds the opening and the whole mouth.
        if (square > region * region) continue;
        const double deep = glm::dot(from, h.Out), distance = std::sqrt(square);
        // The sideways distance from the hole's axis by Pythagoras: 5 from the centre and 3 along
        // Out leave 4. The max keeps rounding from putting a negative number under the root.
        const double aside = std::sqrt(std::max(0., distance * distance - deep * deep));
        const bool over = distance < h.Radius;
        const bool behind = deep > 0 && distance < h.Radius + s.Radius && s.Position.y < h.Top;
        const bool inMouth = deep <= 0 && deep > -h.MouthLength && aside < h.MouthWidth / 2;
        if (!over && !behind && !inMouth) continue;
        s.Hole = int(&h - mStill.Holes.data());
        s.OverHole = over || behind;
    }
}
const Floor *SphereSolver::FloorUnder(const Sphere &s) const {
    if (InTheClear(s.Position, s.Radius)) return &mClear;
    if (s.OverHole) return nullptr;
    // In a mouth there is only the floor that the hole is in.
    const double lowest = s.Position.y - s.Radius,
                 highest =
                     s.Hole < 0 ? lowest + Ledge : std::min(lowest, mStill.Holes[s.Hole].Centre.y) + Ledge;
    // Picks the highest floor that isn't above the limit. With its lowest point at 1.00 a sphere
    // still finds a floor at 1.05, but not one at 1.06. The centre alone decides whether it is
    // over a floor, so a sphere loses the floor when its centre passes the edge.
    const Floor *found = nullptr;
    for (const Floor &f : mStill.Floors)
        if (f.Height <= highest && s.Position.x >= f.MinX && s.Position.x <= f.MaxX &&
            s.Position.z >= f.MinZ && s.Position.z <= f.MaxZ && (!found || f.Height > found->Height))
            found = &f;
    return found;
}
double SphereSolver::Height(const Sphere &s) const { // above the floor, or what the hole left of it
    const Floor *floor = FloorUnder(s);
    // With neither floor nor hole the height comes out near 1e30, which the callers treat as high
    // up.
    const double ground = floor ? floor->Height : s.Hole >= 0 ? mStill.Holes[s.Hole].Centre.y : -Never;
    return s.Position.y - s.Radius - ground;
}
Vector3 SphereSolver::Pull(const Sphere &s, const Floor &floor) const {
    if (s.Hole < 0) return floor.Slope;
    // In the mouth the floor also leans along Out, towards the hole.
    return floor.Slope + mStill.Holes[s.Hole].Out * mStill.Holes[s.Hole].Slope;
}
bool SphereSolver::Flies(const Sphere &s, const Floor *floor) const {
    // Rising counts as flying even at floor height, so that a sphere which has just bounced gets
    // its gravity.
    return !floor || s.Position.y > floor->Height + s.Radius + Resting || s.Velocity.y > 0;
}

// ---- one step ----
void SphereSolver::Step(double seconds) {
    Touches.clear();
    Entries.clear();
    Impacts = 0;
    mStep = mLeft = seconds;
    mNow = 0;
    mTired = false;
    // The marks hold for one step only, since ApplyGravity gives a sphere its fall up to the end
    // of this step.
    mFalling.assign(Spheres.size(), 0);
    // With nothing awake there is nothing to move. Forgetting the known touches means that they
    // are told anew once something wakes.
    if (std::none_of(Spheres.begin(), Spheres.end(), [](const Sphere &s) { return s.InPlay && !s.Asleep; }))
        return mKnown.clear();
    LookAhead();
    for (size_t i = 0; i < Spheres.size(); ++i)
        if (Sphere &s = Spheres[i]; s.InPlay && !s.Asleep) {
            FindHole(int(i));
            ApplyForces(int(i), seconds);
            ApplyGravity(int(i));
        }
    for (;;) {
        const Event next = NextEvent();
        // Sleeping spheres may be moved along too: their velocity is zero.
        for (Sphere &s : Spheres)
            if (s.InPlay) s.Position += s.Velocity * next.Time;
        mNow += next.Time;
        // Must be up to date before the impact is resolved, because gravity is given and handed
        // back in proportion to the time left.
        mLeft = mStep - mNow;
        if (!mKnown.empty()) ForgetParted();
        if (next.Kind == Event::End || ++Impacts > MostImpacts) break;
        mTired = Impacts > TiringImpacts;
        if (next.Kind == Event::Pair) HitSphere(next.First, next.Second);
        if (next.Kind == Event::Side) HitWall(next);
        if (next.Kind == Event::Ground) HitFloor(next);
    }
    for (size_t i = 0; i < Spheres.size(); ++i)
        if (Sphere &s = Spheres[i]; s.InPlay && !s.Asleep) {
            // The hole may still shift the sphere and change its velocity, so this comes before
            // the look at rest and at triggers.
            if (s.OverHole) FallIntoHole(s);
            FallAsleep(int(i));
            NoticeTriggers(int(i));
        }
}
bool SphereSolver::AtRest() const {
    return std::all_of(Spheres.begin(), Spheres.end(), [](const Sphere &s) { return !s.InPlay || s.Asleep; });
}
// Which spheres can meet something other than each other in this step, and which pairs can meet: nothing gets
// farther than all of the energy could carry it.
void SphereSolver::LookAhead() {
    // With mass 1 this is twice the energy of all spheres, and its root is the speed if one sphere
    // had it all: speeds of 3 and 4 without spin give 5. Gravity over the step is added to that.
    double square = 0;
    for (const Sphere &s : Spheres)
        if (s.InPlay)
            square += glm::dot(s.Velocity, s.Velocity) +
                      0.4 * s.Radius * s.Radius * glm::dot(s.AngularVelocity, s.AngularVelocity);
    // The pair list is kept while nobody has moved farther than free since it was made. With a
    // reach of 0.1, free is 0.4; two spheres can then each come 0.4 + 0.1 closer, together just
    // the PairGap of 1.
    const double reach = (std::sqrt(square) + Gravity * mStep) * mStep, free = PairGap / 2 - reach;
    mBusy.resize(Spheres.size());
    // A changed number of spheres also keeps mSeen[i] below from being read out of range.
    bool stale = mSeen.size() != Spheres.size() || free <= 0;
    for (size_t i = 0; i < Spheres.size(); ++i) {
        // Done for each sphere on every step, even when the pairs are stale, because the reach
        // changes with the speeds.
        mBusy[i] = !InTheClear(Spheres[i].Position, Spheres[i].Radius + reach);
        if (stale) continue;
        const Vector3 moved = Spheres[i].Position - mSeen[i];
        stale = glm::dot(moved, moved) > free * free;
    }
    if (!stale) return;
    mSeen.clear();
    mPairs.clear();
    // At high speeds the usual gap is too small, and the list then has to cover two spheres that
    // both go the full reach.
    const double gap = std::max(PairGap, 2 * reach);
    for (size_t i = 0; i < Spheres.size(); ++i) {
        const Sphere &a = Spheres[i];
        mSeen.push_back(a.Position);
        for (size_t j = i + 1; j < Spheres.size(); ++j) {
            const Vector3 between = Spheres[j].Position - a.Position;
            const double near = a.Radius + Spheres[j].Radius + gap;
            if (glm::dot(between, between) < near * near) mPairs.emplace_back(int(i), int(j));
        }
    }
}
void SphereSolver::FallAsleep(int i) {
    Sphere &s = Spheres[i];
    const Floor *floor = FloorOf(i);
    s.Grounded = floor && s.Position.y <= floor->Height + s.Radius + Resting;
    // A solid ball that rolls without slipping takes up 5/7 of the pull. If that beats rolling
    // friction it would set off again, so it must not fall asleep. This uses the floor and may
    // only be asked once Grounded has shown that there is one.
    const auto rolls = [&] { return 5. / 7 * Length(Pull(s, *floor)) > floor->RollingFriction * Gravity; };
    s.Asleep = s.Grounded && IsStill(s) && !rolls();
}
void SphereSolver::NoticeTriggers(int i) {
    Sphere &s = Spheres[i];
    // Comparing with the box of the step before makes staying inside silent, while leaving and
    // coming back tells again. Only the place at the end of the step counts.
    const int before = std::exchange(s.Trigger, -1);
    if (!mBusy[i]) return;
    for (const TriggerBox &t : mStill.Triggers)
        if (glm::all(glm::greaterThanEqual(s.Position, t.Min)) &&
            glm::all(glm::lessThanEqual(s.Position, t.Max)))
            s.Trigger = int(&t - mStill.Triggers.data());
    if (s.Trigger >= 0 && s.Trigger != before) Entries.push_back({i, mStill.Triggers[s.Trigger].Owner});
}

// ---- forces ----
void SphereSolver::ApplyForces(int i, double seconds) {
    Sphere &s = Spheres[i];
    // The max keeps a large drag from turning the motion round. Drag 2 over 0.01 s leaves 0.98 of
    // the velocity.
    s.Velocity *= std::max(0., 1 - s.Drag * seconds);
    s.AngularVelocity *= std::max(0., 1 - s.AngularDrag * seconds);
    const Floor *floor = FloorOf(i);
    if (Flies(s, floor) || s.Velocity.y < -Tiny) return; // driven into the floor: NextEvent sees it
    // Set exactly, so that tiny errors in height don't add up over many steps.
    s.Position.y = floor->Height + s.Radius;
    s.Velocity.y = 0;
    s.Velocity += Pull(s, *floor) * seconds; // before friction, which may hold it
    const double R = s.Radius, limit = floor->SlidingFriction * Gravity * seconds;
    // The speed of the sphere's lowest point over the floor, from its travel and its spin; 0 means
    // pure rolling.
    const double slipX = s.Velocity.x + R * s.AngularVelocity.z,
                 slipZ = s.Velocity.z - R * s.AngularVelocity.x;
    const double slipping = std::sqrt(slipX * slipX + slipZ * slipZ);
    // A push at the floor changes the slip by 3.5 times what it changes the velocity: once through
    // the travel and 2.5 times through the spin. A slip of 0.7 is thus gone after a change of 0.2.
    const bool rolls = slipping * 2 / 7 <= limit; // friction stops all of the slip within this step
    // When the slip is zero the first branch is taken, so there is no division by zero.
    const double share = rolls ? 2. / 7 : limit / slipping;
    s.Velocity.x -= share * slipX;
    s.Velocity.z -= share * slipZ;
    s.AngularVelocity.x += share * slipZ * 2.5 / R;
    s.AngularVelocity.z -= share * slipX * 2.5 / R;
    if (rolls) { // constant braking of speed and roll together
        const double speed = Length(s.Velocity), loss = floor->RollingFriction * Gravity * seconds;
        // Speed 2 with a loss of 0.02 leaves 0.99. When the loss is at least the speed the result
        // is exactly 0, which IsStill needs, and a zero speed is never divided by.
        const double left = speed <= loss ? 0 : 1 - loss / speed;
        s.Velocity *= left;
        s.AngularVelocity.x *= left;
        s.AngularVelocity.z *= left;
    }
    double &spin = s.AngularVelocity.y;
    const double loss = 2.5 * floor->PivotFriction * Gravity * seconds / R;
    // Snaps to 0 instead of overshooting, as the loss would otherwise reverse a slow spin.
    spin = std::abs(spin) <= loss ? 0 : spin - std::copysign(loss, spin);
}
// A sphere in the air gets its gravity up to the end of the step at once; one that lands hands back the rest.
void SphereSolver::ApplyGravity(int i) {
    Sphere &s = Spheres[i];
    // The mark keeps a sphere that meets several things in one step from getting its gravity
    // twice.
    if (mFalling[i] || !Flies(s, FloorOf(i))) return;
    s.Velocity.y -= Gravity * mLeft;
    mFalling[i] = 1;
}
// The back of the hole and the edge of the floor, on the way down.
void SphereSolver::FallIntoHole(Sphere &s) const {
    const Hole &h = mStill.Holes[s.Hole];
    const Vector3 from{s.Position.x - h.Centre.x, 0, s.Position.z - h.Centre.z};
    // Kept above zero for the division below when the sphere is right over the centre.
    const double distance = std::max(Length(from), Tiny), R = s.Radius, height = s.Position.y - h.Centre.y;
    const Vector3 outward = from / distance;
    if (glm::dot(from, h.Out) > 0) {
        if (s.Position.y > h.Top) return;
        const double below = std::clamp(-height / R, 0., 1.); // down there the hole is as wide as its opening
        // How far the sphere stands past the back. With a hole of radius 1 and R = 0.5, the centre
        // may be 0.9 out at floor level and 0.5 out from one radius below it; halfway down it is
        // 0.7.
        const double beyond = distance - (h.Radius - BackInset - below * (R - BackInset));
        if (beyond <= 0) return;
        s.Position -= outward * beyond;
        const double closing = glm::dot(s.Velocity, outward);
        // Soft: it takes all speed along it.
        if (closing > 0) s.Velocity = outward * (-h.Bounce * closing) + Vector3(0, s.Velocity.y, 0);
    } else if (height < R) {
        // Half the sphere's width at the level of the floor: R = 0.5 with the centre 0.3 higher
        // gives 0.4. Once the centre is below the floor it is the full radius.
        const double above = std::max(0., height),
                     width = std::sqrt(R * R - above * above); // at the floor's edge
        if (h.Radius - distance >= width) return;
        // Points from the floor's edge to the sphere's centre. Its length is 1, since above and
        // width are the two sides of a right triangle with R.
        const Vector3 normal = (Vector3(0, above, 0) - outward * width) / R;
        const double closing = -glm::dot(s.Velocity, normal);
        if (closing > 0) s.Velocity += normal * closing;
        s.Position -= outward * (width - (h.Radius - distance));
    }
}

// ---- what happens next ----
SphereSolver::Event SphereSolver::NextEvent() const {
    Event next;
    next.Time = mLeft;
    // Each search replaces next only with something strictly earlier. At equal times the one found
    // first stays, so pairs go before walls and posts, and these before floors.
    MeetSpheres(next);
    for (size_t i = 0; i < Spheres.size(); ++i) {
        const Sphere &s = Spheres[i];
        if (!s.InPlay) continue;
        if (mBusy[i] && !IsStill(s)) MeetWalls(int(i), next);
        if (s.Velocity.y < -Tiny && !s.OverHole) MeetFloor(int(i), next);
    }
    return next;
}
void SphereSolver::MeetSpheres(Event &next) const {
    for (const auto &[i, j] : mPairs) {
        const Sphere &a = Spheres[i], &b = Spheres[j];
        const double time =
            TimeToReach(b.Position - a.Position, b.Velocity - a.Velocity, a.Radius + b.Radius, next.Time);
        if (time < next.Time && a.InPlay && b.InPlay) next = {Event::Pair, time, i, j, {}, {}, -1};
    }
}
void SphereSolver::MeetWalls(int i, Event &next) const {
    const Sphere &s = Spheres[i];
    // Starts from the earliest event so far, so that walls and posts have to beat the pairs
    // already searched.
    Meeting first{next.Time};
    auto note = [&](const auto &piece) {
        next = {Event::Side, first.Time, i, 0, first.Normal, piece.Material, piece.Owner};
    };
    // Whatever lies beyond this distance can't be reached before next.Time, and the closed forms
    // needn't be tried.
    const double near = s.Radius + Length(s.Velocity) * next.Time;
    for (const Wall &w : mStill.Walls) {
        const double before =
            glm::dot(s.Position - w.Start, w.Normal); // what falls into a hole behind a wall falls
        // MeetWall stands last because it alters first; note has to follow each success, or next
        // would keep the data of another piece.
        if (std::abs(before) <= near && (before >= 0 || !s.OverHole) &&
            MeetWall(w, s.Position, s.Velocity, s.Radius, first))
            note(w);
    }
    for (const Post &p : mStill.Posts) {
        const double x = s.Position.x - p.Centre.x, z = s.Position.z - p.Centre.z, reach = near + p.Radius;
        if (x * x + z * z <= reach * reach && MeetPost(p, s.Position, s.Velocity, s.Radius, first)) note(p);
    }
}
void SphereSolver::MeetFloor(int i, Event &next) const {
    const Sphere &s = Spheres[i];
    const Floor *floor = FloorUnder(s);
    if (!floor) return;
    // NextEvent calls this only for falling spheres, so the divisor is positive. From 0.3 above
    // the floor at a speed of 2 it takes 0.15; a sphere already driven in meets the floor at once.
    const double time = std::max(0., (s.Position.y - floor->Height - s.Radius) / -s.Velocity.y);
    if (time < next.Time)
        next = {Event::Ground, time, i, 0, Up, {floor->Bounce, floor->SlidingFriction}, floor->Owner};
}

// ---- touches ----
// Between impacts distances are convex, so that it is enough to look at each impact.
void SphereSolver::ForgetParted() {
    // Drops touches that have opened by more than TouchGap, measured along the normal for still
    // things and between the centres for spheres. Those whose spheres have come to rest go too, so
    // that the next blow is told again.
    std::erase_if(mKnown, [&](const Known &k) {
        const Sphere &a = Spheres[k.First];
        if (k.Kind != SphereTouch::OfSpheres)
            return glm::dot(a.Position, k.Normal) > k.Place + TouchGap || IsStill(a);
        const Sphere &b = Spheres[k.Second];
        const Vector3 between = a.Position - b.Position;
        const double apart = a.Radius + b.Radius + TouchGap;
        return glm::dot(between, between) > apart * apart || (IsStill(a) && IsStill(b));
    });
}
void SphereSolver::Tell(const SphereTouch &t) {
    // A touch that lasts is told once. For still things the normals must also agree to within
    // about 26 degrees, so that another face of the same owner counts as a new touch.
    for (const Known &k : mKnown)
        if (k.Kind == t.Kind && k.First == t.Sphere && k.Second == t.Other &&
            (t.Kind == SphereTouch::OfSpheres || glm::dot(t.Normal, k.Normal) > 0.9))
            return;
    mKnown.push_back({t.Kind, t.Sphere, t.Other, t.Normal, glm::dot(Spheres[t.Sphere].Position, t.Normal)});
    Touches.push_back(t);
}

// ---- impacts with what stands still ----
void SphereSolver::Bounce(Sphere &s, Vector3 normal, double closing, double restitution, double friction) {
    // The velocity of the touching point along the surface; adding normal * closing takes out the
    // part towards it.
    const Vector3 arm = normal * -s.Radius,
                  slip = s.Velocity + glm::cross(s.AngularVelocity, arm) + normal * closing;
    // Closing at 2 with restitution 0.5 gives an impulse of 3, and the sphere leaves at 1.
    const double impulse = (1 + restitution) * closing, slipping = Length(slip);
    Strike(s, normal * impulse, {0, 0, 0});
    // Friction is limited by the strength of the blow, and by the 2/7 of the slip that stops it
    // altogether; more would turn the slip round.
    if (slipping > 0) Strike(s, slip * -std::min(friction * impulse / slipping, 2. / 7), arm);
}
void SphereSolver::HitWall(const Event &e) {
    Sphere &s = Spheres[e.First];
    // The motion before the impact, kept because Bounce overwrites it and the hop limit and the
    // wall rule need it.
    const Vector3 velocity = s.Velocity, spin = s.AngularVelocity;
    const double closing = -glm::dot(velocity, e.Normal);
    if (closing > Resting)
        Tell({SphereTouch::OfWall, e.First, e.Owner, s.Position - e.Normal * s.Radius, e.Normal, closing,
              mNow});
    // Slow blows don't bounce, or a sphere leaning on a wall would go on hitting it in ever
    // smaller hops.
    Bounce(s, e.Normal, closing, closing < RestSpeed || mTired ? 0 : e.Material.Restitution,
           e.Material.Friction);
    const bool low = Height(s) < LowFlight && e.Normal.y == 0;
    if (low)
        s.Velocity.y = std::min(velocity.y, 0.); // the wall's edge is above the centre and keeps it down
    else
        LimitHop(s, velocity.y);
    if (s.Rule)
        s.Rule->Rebound({e.Normal, velocity, spin, s.Radius, low && !s.OverHole}, s.Velocity,
                        s.AngularVelocity);
    // If the blow lifted the sphere off the floor, it now needs gravity for the rest of the step.
    ApplyGravity(e.First);
}
void SphereSolver::HitFloor(const Event &e) {
    Sphere &s = Spheres[e.First];
    if (const Floor *floor = FloorUnder(s)) s.Position.y = floor->Height + s.Radius;
    // Gravity was given up to the end of the step, so the part after landing is handed back: at 10
    // with 0.004 s left, 0.04. If that uses up the fall, the sphere just lies down, without a
    // bounce or a touch. The closing speed may only be taken after this.
    if (mFalling[e.First]) {
        mFalling[e.First] = 0;
        s.Velocity.y += Gravity * mLeft;
        if (s.Velocity.y >= 0) {
            s.Velocity.y = 0;
            return;
        }
    }
    // A landing slower than three steps of gravity counts as settling: it isn't told, doesn't
    // bounce and ends with no vertical speed.
    const double closing = -s.Velocity.y, still = 3 * Gravity * mStep;
    if (closing > still)
        Tell({SphereTouch::OfFloor, e.First, e.Owner, s.Position - Up * s.Radius, Up, closing, mNow});
    Bounce(s, Up, closing, closing < still || mTired ? 0 : e.Material.Restitution, e.Material.Friction);
    if (closing < still) s.Velocity.y = 0;
    ApplyGravity(e.First);
}
// Takes out the vertical speed won in an impact, beyond the permitted hop.
void SphereSolver::LimitHop(Sphere &s, double before) const {
    if (HopLimit <= 0) return;
    const double height = Height(s);
    if (height > 1.5 * HopLimit) return; // higher up: a jump, left alone
    // The speed that just climbs to HopLimit from here. With gravity 10, a limit of 0.05 and a
    // sphere on the floor it is 1; above the limit it is 0.
    const double most = std::sqrt(std::max(0., 2 * Gravity * (HopLimit - height)));
    // The range takes in the speed from before the impact, so only what the impact added can be
    // cut.
    s.Velocity.y = std::clamp(s.Velocity.y, std::min(before, -most), std::max(before, most));
}

// ---- impacts between spheres ----
double SphereSolver::Closing(const Contact &k) const {
    // The normal points from First to Second, so a positive value means that they approach.
    return glm::dot(Spheres[k.First].Velocity - Spheres[k.Second].Velocity, k.Normal);
}
void SphereSolver::Push(Contact &k, double impulse) { // with its friction
    Sphere &a = Spheres[k.First], &b = Spheres[k.Second];
    Vector3 force = k.Normal * impulse;
    if (BetweenSpheres.Friction > 0) {
        // The motion of the second sphere's surface past the first one's at the touching point,
        // freed of its part along the normal below.
        Vector3 slip = b.Velocity - a.Velocity -
                       glm::cross(a.AngularVelocity * a.Radius + b.AngularVelocity * b.Radius, k.Normal);
        slip -= k.Normal * glm::dot(slip, k.Normal);
        if (const double slipping = Length(slip); slipping > 0)
            force -= slip * std::min(BetweenSpheres.Friction * impulse / slipping, 1. / 7);
    }
    // The two get opposite impulses, which keeps their total momentum. Friction is capped at 1/7
    // of the slip, as both spheres give way and each takes up half of it.
    Strike(b, force, k.Normal * -b.Radius);
    Strike(a, -force, k.Normal * a.Radius);
    k.Sum += impulse;
}
// The two that meet, with every sphere that touches one of them, directly or through others.
void SphereSolver::GatherCluster(int i, int j) {
    mContacts.clear();
    mCluster = {i, j};
    // The cluster grows while it is walked, so that touches are followed from sphere to sphere
    // until no new one turns up.
    for (size_t g = 0; g < mCluster.size(); ++g)
        for (int other = 0; other < int(Spheres.size()); ++other) {
            const int member = mCluster[g];
            if (other == member || !Spheres[other].InPlay) continue;
            const Vector3 between = Spheres[other].Position - Spheres[member].Position;
            const double reach = Spheres[other].Radius + Spheres[member].Radius, touching = reach + TouchGap;
            // The two that meet belong together even if rounding leaves them slightly farther
            // apart than TouchGap.
            const bool meet = (member == i && other == j) || (member == j && other == i);
            const double square = glm::dot(between, between);
            if (square > touching * touching && !meet) continue;
            const auto known = std::find(mCluster.begin(), mCluster.end(), other);
            if (known == mCluster.end())
                mCluster.push_back(other);
            else if (size_t(known - mCluster.begin()) < g)
                continue;                                              // this contact is listed
            const double distance = std::max(std::sqrt(square), Tiny); // 0 where two were placed at one spot
            const int first = std::min(member, other), second = std::max(member, other);
            // The lower index comes first and the normal points from it to the other, which lets
            // Tell recognise the pair later. Depth starts as the negative gap: 1.002 apart with a
            // reach of 1 gives -0.002.
            mContacts.push_back({first, second, between * ((member == first ? 1 : -1) / distance),
                                 -std::max(0., distance - reach)});
        }
}
void SphereSolver::HitSphere(int i, int j) {
    GatherCluster(i, j);
    double fastest = 0;
    for (const Contact &k : mContacts) fastest = std::max(fastest, Closing(k));
    mRising.clear();
    // Noted before any impulse and in the order of mCluster, because LimitHop compares with it
    // below.
    for (int member : mCluster) mRising.push_back(Spheres[member].Velocity.y);
    const double restitution = fastest < RestSpeed || mTired ? 0 : BetweenSpheres.Restitution;
    // Both spheres weigh the same, so each takes half: closing at 2 with restitution 0.5 makes 1.5
    // each, and they part at 1.
    if (mContacts.size() == 1)
        Push(mContacts[0], (1 + restitution) / 2 * fastest);
    else if (restitution == 0)
        ShareByImpulses();
    else
        ShareBySprings(restitution);
    // The hop is limited only if the whole group is near the floor; otherwise a sphere coming from
    // above would have its blow cut.
    const bool low = std::all_of(mCluster.begin(), mCluster.end(),
                                 [&](int member) { return Height(Spheres[member]) <= 1.5 * HopLimit; });
    for (size_t g = 0; g < mCluster.size(); ++g) {
        if (low) LimitHop(Spheres[mCluster[g]], mRising[g]);
        ApplyGravity(mCluster[g]);
    }
    // Touches are told in the order in which the blow arrived at them, which ShareBySprings has
    // noted in Round.
    std::stable_sort(mContacts.begin(), mContacts.end(),
                     [](const Contact &a, const Contact &b) { return a.Round < b.Round; });
    // Turns the summed impulse back into the closing speed that would cause it between two
    // spheres: 1.5 with restitution 0.5 gives 2 again.
    for (const Contact &k : mContacts)
        if (const double speed = 2 * k.Sum / (1 + restitution); speed > Resting) {
            const Sphere &s = Spheres[k.First];
            Tell({SphereTouch::OfSpheres, k.First, k.Second, s.Position + k.Normal * s.Radius, -k.Normal,
                  speed, mNow});
        }
}
void SphereSolver::ShareByImpulses() { // slow or tired: takes out all closing speed, without a bounce
    for (int round = 0; round < 500; ++round) {
        double fastest = 0;
        // Pairs with a real gap are passed over. Each push stops one pair but may set its
        // neighbours closing again, hence the rounds, until the fastest is negligible.
        for (Contact &k : mContacts)
            if (const double closing = Closing(k); k.Depth >= -1e-7 && closing > 0) {
                fastest = std::max(fastest, closing);
                Push(k, closing / 2);
            }
        if (fastest < Tiny / 2) break;
    }
}
// Lets stiff springs share the blow while the places are held still. Solving pair by pair would favour one
// side of a group.
void SphereSolver::ShareBySprings(double restitution) {
    constexpr double Stiffness = 2e10, Round = 1e-6; // force per depth to the power of 1.5; seconds
    mForces.resize(mContacts.size());
    for (int round = 0; round < 20000; ++round) {
        bool pressed = false;
        for (size_t c = 0; c < mContacts.size(); ++c) {
            Contact &k = mContacts[c];
            const double closing = Closing(k);
            // A contact with a gap has to close it first and only then presses, so the blow
            // travels through the group.
            k.Depth += closing * Round;
            mForces[c] = 0;
            if (k.Depth <= 0) continue;
            pressed = true;
            // Sum is still 0 until the first push, so this keeps the round in which the contact
            // was first pressed.
            if (k.Sum == 0) k.Round = round;
            // While parting, the force is weakened by the square of the restitution. The springs
            // then give back that share of the energy, and so the restitution's share of the
            // speed: 0.5 means a quarter of the force.
            mForces[c] = Stiffness * k.Depth * std::sqrt(k.Depth) * Round *
                         (closing > 0 ? 1 : restitution * restitution);
        }
        if (!pressed && round) break;
        // A second pass, so that all forces come from the same velocities and don't depend on the
        // order of the contacts.
        for (size_t c = 0; c < mContacts.size(); ++c)
            if (mForces[c] > 0) Push(mContacts[c], mForces[c]);
    }
}
} // namespace Engine
