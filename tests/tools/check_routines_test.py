"""What tools/check_routines.py must refuse, and what it must let pass."""
import sys
import unittest
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parents[2] / "tools"))
from check_routines import faults  # noqa: E402

CRASHES = """
if (co_await Ask()) Go();
if (mOpen && co_await Ask()) Go();
while (!co_await Ask()) Go();
if (bool yes = co_await Ask()) Go();
std::string s = mOpen ? co_await Read() : Other();
std::string s = mOpen ? Other() : co_await Read();
co_await Show(Options{Title, 2});
co_await Show({Title, 2});
co_await Later([s] { return s.size(); });
co_await Later([this, s = std::move(s)] { return s.size(); });
Use(co_await Read());
Start([s]() -> Routine { co_await NextFrame(); }());
auto wait = [s]() -> Routine { co_await NextFrame(); }; Start(wait());
""".strip().splitlines()

FINE = """
co_await Seconds(1);
bool yes = co_await Ask();
std::map<int, Ref<Ball>> all = co_await Read();
if (!mOpen) s = co_await Read();
else co_await Read();
for (int i = 0; i < 3; ++i) co_await NextFrame();
if (mOpen && !mBusy) co_await Read();
switch (kind) { case Kind::Slow: co_await Seconds(9); break; default: co_await NextFrame(); }
co_return co_await Read();
co_await Until([this] { return mOpen && !mBusy; });
co_await Until([ball, this] { return ball || mOpen; });
co_await Later([&] { if (mOpen) { Go(); } });
Start([s]() -> Routine { co_await NextFrame(); });
Start([this, s = std::string("{")]() -> Routine { try { co_await NextFrame(); } catch (...) {} }, "name");
auto show = [s] { return s.size(); }; co_await Later(show);
// if (co_await Ask())
""".strip().splitlines()


class CheckRoutines(unittest.TestCase):
    def test_statements(self):
        for statements, refused in ((CRASHES, True), (FINE, False)):
            for statement in statements:
                for head in ("Routine Probe::Run() {", "Routine Run() const {", "Routine Run() override { Go();"):
                    with self.subTest(statement):
                        self.assertEqual(bool(list(faults(f"{head} {statement}\n}}"))), refused)


if __name__ == "__main__":
    unittest.main()
