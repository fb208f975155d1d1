#include "Robot.h"

#include "GrownChapter.h"
#include "KeepBeltsRunning.h"

#include <unistd.h>

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/data/Json.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/render/Window.h"
#include "engine/scene/Scene.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UiResources.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "services/cloud/TidemillGameSaveData.h"
#include "tutorial/Lesson.h"
#include "tutorial/TutorialMgr.h"
#include "tutorial/TutorialPanel.h"
#include "tutorial/TutorialScreen.h"
#include "world/production/ProcessingMachineCom.h"

struct Robot::Surface {
    std::unique_ptr<Window> window;
};

namespace {
// Chance, folders and machines play no part: the same script gives the same game.
std::string MakeFolder() {
    std::string folder = (std::filesystem::temp_directory_path() / "tidemill-robot-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw RobotError("no temporary folder can be made");
    return folder;
}

std::string TextOf(const GameObject& object) {
    const Text* text = object.GetInChildren<Text>();
    return text ? text->GetText() : "";
}

void Tree(const GameObject& object, int depth, std::string& out) {
    if (!object.ActiveInHierarchy()) return;
    out += std::string(size_t(depth) * 2, ' ') + object.Name();
    if (const Text* text = object.Get<Text>()) out += " \"" + text->GetText() + "\"";
    out += "\n";
    for (GameObject* child : object.Children()) Tree(*child, depth + 1, out);
}
}  // namespace

Robot::Robot(std::string content) : folder_(MakeFolder()) {
    settings_.content = std::move(content);
    settings_.player = folder_;
}

Robot::~Robot() {
    screen_.reset();
    game_.reset();
    settings_.store.reset();
    std::error_code ignored;
    std::filesystem::remove_all(folder_, ignored);
    std::filesystem::remove_all(folder_ + "-saves", ignored);
}

void Robot::Print(const std::string& text) {
    last_ = text;
    fmt::print("{}\n", text);
}

void Robot::Run(double seconds) { Engine::Run(seconds); }

void Robot::Begin() {
    screen_.reset();
    game_.reset();
    game_ = std::make_unique<Game>(settings_);
    Run(0.05);
}

// The game of somebody who has played for days or weeks: tidemill-economy leaves one at the end of each chapter.
void Robot::TakeOver(int chapter) {
    std::string saves = folder_ + "-saves";
    if (!std::filesystem::exists(saves)) {
        std::filesystem::create_directories(saves);
        std::string tool = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-economy").string();
        if (int bad = std::system(fmt::format("'{}' --content '{}' --saves '{}' --summary > /dev/null", tool, settings_.content, saves).c_str()); bad && !std::filesystem::exists(saves + "/1"))
            throw RobotError("the economy player can't play");
    }
    std::ifstream file(fmt::format("{}/{}", saves, chapter));
    if (!file) throw RobotError(fmt::format("the economy player leaves no chapter {}", chapter));
    End(true);
    settings_.store = KeyValueStore::InMemory();
    for (std::string name, text; std::getline(file, name) && std::getline(file, text);) settings_.store->Set(name, text);
    Begin();
}

void Robot::End(bool asPlayer) {
    if (!game_) throw RobotError("nothing runs; begin with start");
    // The calendar goes on where it was.
    settings_.unixTime = Clock::UtcNow().ToUnix();
    settings_.screen = Device::ScreenSize();
    if (asPlayer)
        game_->Quit();
    else
        Storage::Player().Kill();
    screen_.reset();
    game_.reset();
}

// start 1080x2400 de 7 new: each may be left out. Only who is new is shown around.
void Robot::Start(std::istream& words) {
    screen_.reset();
    game_.reset();
    GameSettings fresh;
    fresh.content = settings_.content;
    fresh.player = settings_.player;
    fresh.hasTutorials = false;
    settings_ = fresh;
    for (std::string word; words >> word;) {
        Vector2 size;
        if (std::sscanf(word.c_str(), "%fx%f", &size.x, &size.y) == 2)
            settings_.screen = size;
        else if (word == "new")
            settings_.hasTutorials = true;
        else if (std::all_of(word.begin(), word.end(), [](char c) { return std::isdigit(uint8_t(c)); }))
            settings_.seed = std::stoull(word);
        else
            settings_.language = word;
    }
    for (const auto& entry : std::filesystem::directory_iterator(folder_)) std::filesystem::remove_all(entry.path());
    Begin();
}

// Several may have the same name: the one that shows is meant.
static GameObject* Below(GameObject& from, const std::string& path) {
    if (path.empty()) return &from;
    size_t slash = path.find('/');
    std::string name = path.substr(0, slash), rest = slash == std::string::npos ? "" : path.substr(slash + 1);
    GameObject* hidden = nullptr;
    for (GameObject* child : from.Children()) {
        GameObject* end = child->Name() == name ? Below(*child, rest) : nullptr;
        if (end && end->ActiveInHierarchy()) return end;
        if (end && !hidden) hidden = end;
    }
    return hidden;
}

// "MainPanel/Top/Money": from the first object of that name on. "@Room1/Machines" means the same for the world.
GameObject* Robot::Find(const std::string& path, bool alsoHidden) const {
    std::string plain = path.starts_with('@') ? path.substr(1) : path;
    size_t slash = plain.find('/');
    std::string first = plain.substr(0, slash), rest = slash == std::string::npos ? "" : plain.substr(slash + 1);
    GameObject* hidden = nullptr;
    for (Scene* scene : Scenes::Loaded())
        for (GameObject* root : scene->Roots()) {
            GameObject* found = nullptr;
            root->ForSubtree([&](GameObject* o) {
                if (found || o->Name() != first) return !found;
                GameObject* end = Below(*o, rest);
                if (end && end->ActiveInHierarchy()) found = end;
                if (end && !hidden) hidden = end;
                return !found;
            });
            if (found) return found;
        }
    return alsoHidden ? hidden : nullptr;
}

GameObject& Robot::Need(const std::string& path) const {
    if (GameObject* found = Find(path)) return *found;
    throw RobotError(Find(path, true) ? path + " exists, but is hidden" : "there is no " + path);
}

Vector2 Robot::PlaceOf(GameObject& object) const {
    if (object.Rect()) {
        auto corners = object.Rect()->WorldCorners();
        return Canvas::WorldToPixels(Vector2(corners[0] + corners[2]) * 0.5f);
    }
    const WorldCamera* camera = WorldCamera::Active();
    if (!camera) throw RobotError("no camera looks at the world");
    const BoxCollider* box = object.Get<BoxCollider>();
    return camera->WorldToScreen(object.ToWorld(box ? box->Center() : Vector3(0)));
}

void Robot::Finger(int finger, int kind, Vector2 pixels) { Input::Push({PointerInput::Kind(kind), finger, pixels}); }

void Robot::Tap(const std::string& path) {
    GameObject& object = Need(path);
    Vector2 at = PlaceOf(object), screen = Device::ScreenSize();
    if (at.x < 0 || at.y < 0 || at.x >= screen.x || at.y >= screen.y) throw RobotError(path + " lies outside the screen");
    auto hits = Pointers::HitsAt(Canvas::PixelsToWorld(at));
    if (object.Rect()) {
        if (hits.empty()) throw RobotError(path + " takes no touches");
        if (!hits.front()->IsChildOf(&object) && !object.IsChildOf(hits.front())) throw RobotError(path + " is covered by " + hits.front()->Path());
    } else {
        if (!hits.empty()) throw RobotError(path + " is covered by " + hits.front()->Path());
        Physics::Hit hit = Physics::RayCast(WorldCamera::Active()->ScreenToRay(at), 1e5f, Layers::Mask("Event"));
        if (!hit) throw RobotError(path + " takes no taps");
        if (!hit.collider->Object()->IsChildOf(&object)) throw RobotError(path + " is covered by " + hit.collider->Object()->Path());
    }
    TapAt(at);
}

// All that a finger can press now, with its words and its place.
std::string Robot::InReach() const {
    std::vector<std::string> lines;
    float scale = Device::ScreenSize().y / Canvas::ScreenUnits().y;
    auto add = [&](const GameObject& object, Vector2 at) {
        std::string line = fmt::format("{}  \"{}\"", object.Path(), TextOf(object));
        if (std::none_of(lines.begin(), lines.end(), [&](const std::string& known) { return known.starts_with(line); })) lines.push_back(fmt::format("{}  {:.0f},{:.0f}", line, at.x / scale, at.y / scale));
    };
    Vector2 screen = Device::ScreenSize();
    for (float y = 10 * scale; y < screen.y; y += 20 * scale)
        for (float x = 10 * scale; x < screen.x; x += 20 * scale) {
            if (auto hits = Pointers::HitsAt(Canvas::PixelsToWorld({x, y})); !hits.empty())
                add(*hits.front(), {x, y});
            else if (Physics::Hit hit = WorldCamera::Active() ? Physics::RayCast(WorldCamera::Active()->ScreenToRay({x, y}), 1e5f, Layers::Mask("Event")) : Physics::Hit())
                add(*hit.collider->Object(), {x, y});
        }
    return fmt::format("{}", fmt::join(lines, "\n"));
}

void Robot::TapAt(Vector2 pixels) {
    Finger(0, int(PointerInput::Kind::Down), pixels);
    Run(0.05);
    Finger(0, int(PointerInput::Kind::Up), pixels);
    Run(0.05);
    Storage::Player().Flush();  // the game runs faster than the clock, the disk doesn't: a purchase waits for it
}

// Fingers that land anywhere, in the middle of everything.
void Robot::Fumble() {
    if (!clumsy_) return;
    Vector2 screen = Device::ScreenSize();
    for (auto times = (*clumsy_)() % 3; times > 0; --times) TapAt({float((*clumsy_)() % unsigned(screen.x)), float((*clumsy_)() % unsigned(screen.y))});
}

// What lessons leave to the player: he empties a chest, or drags one gem onto the other.
void Robot::PlayFreely() {
    if (GameObject* chest = Find("ChestOpenPanel/root/TouchArea")) TapAt(PlaceOf(*chest));
    else if (GameObject* gem = Find("MergeGemsPanel/Root/Center/MainGame/Row1")) {
        float scale = Device::ScreenSize().y / Canvas::ScreenUnits().y;
        Drag(PlaceOf(*gem) / scale, PlaceOf(Need("MergeGemsPanel/Root/Center/MainGame/Row2")) / scale, 0.5f);
    }
    Run(0.5);
}

// Back to the harbour from wherever he is: he follows each lesson that begins, takes what he is given, and closes the rest.
void Robot::GoHome() {
    static const char* const ways[] = {"Claim", "Continue", "TouchArea", "Skip", "Close", "Cancel", "No"};
    auto leave = [this] {
        CFramework::UIObject* top = Mgr::uiMgr()->GetTopLayer();
        for (const char* way : ways)
            for (const Button* button : top && top->m_go() ? top->m_go()->GetAllInChildren<Button>() : std::vector<Button*>())
                if (button->Interactable() && button->Name().starts_with(way))
                    if (auto hits = Pointers::HitsAt(Vector2(button->Object()->Position())); !hits.empty() && hits.front()->IsChildOf(button->Object())) return TapAt(PlaceOf(*button->Object()));
        Input::PushKey(Key::Back);
    };
    int quiet = 0;
    for (int tries = 0; quiet < 4; ++tries) {
        if (tries == 120) throw RobotError("there is no way back from " + (Mgr::uiMgr()->GetTopLayer() ? std::string(Mgr::uiMgr()->GetTopLayer()->ClassName()) : "here"));
        if (TutorialPanel::Current()) FollowHand("");
        else if (Mgr::uiMgr() && Find("MainPanel/Bottom/ShopBtn") && Mgr::uiMgr()->TopLayerIsMainPanel()) ++quiet;
        else if (Mgr::uiMgr() && Mgr::uiMgr()->GetTopLayer()) quiet = 0, leave();
        Run(1);
    }
}

// As a player does who reads for three seconds and taps what he is shown, until the lesson is over. Each of its steps has to be
// possible, and nothing may cover what the hand points at.
void Robot::FollowHand(const std::string& folder, size_t until) {
    constexpr double Reading = 3, Patience = 90;
    using Kind = TutorialStep::Kind;
    if (!TutorialPanel::Current()) throw RobotError("nobody is shown anything now");
    if (!folder.empty()) std::filesystem::create_directories(folder);
    size_t complaints = Log::Find("the lesson").size();
    double first = Clock::RealNow(), since = first;
    size_t now = size_t(-1);
    int taps = 0;
    std::string steps;
    auto photograph = [&](size_t index) {
        if (!folder.empty()) Shot(fmt::format("{}/{:02}.png", folder, index));
    };
    while (TutorialPanel* lesson = TutorialPanel::Current()) {
        if (lesson->Index() >= until) return;
        const TutorialStep& step = lesson->Script()->steps[lesson->Index()];
        if (std::exchange(now, lesson->Index()) != lesson->Index()) {
            if (taps > 1) steps.insert(steps.size() - 1, fmt::format(", {} taps", taps));
            steps += fmt::format("{:5.1f} s  {:2} {} {}{}{}\n", Clock::RealNow() - first, now, EnumName(step.kind), step.target, *step.text && *step.target ? " " : "", step.text);
            since = Clock::RealNow();
            taps = 0;
            if (step.kind == Kind::Follow) {
                Run(1);
                if (TutorialPanel::Current() == lesson && lesson->Index() == now) photograph(now);
                continue;
            }
        }
        if (Clock::RealNow() - since > Patience) throw RobotError(fmt::format("step {} never ends:\n{}", now, steps));
        if (step.kind == Kind::Say || step.kind == Kind::Show) {
            if (taps == 0) {
                Run(Reading);
                photograph(now);
            }
        } else if (step.isFree) {
            PlayFreely();
            continue;
        } else if (step.kind != Kind::Tap || !lesson->Screen().IsPointing() || !lesson->Screen().Hole().HasArrived()) {
            Run(0.05);
            continue;
        } else if (taps == 0) {
            Run(0.5);
            photograph(now);
        }
        size_t before = now;
        Fumble();
        if (TutorialPanel::Current() != lesson || lesson->Index() != before) continue;
        if (lesson->Screen().CoversTarget()) throw RobotError(fmt::format("step {}: {} is covered\n{}", now, step.target, steps));
        ++taps;
        TapAt(lesson->Screen().PointedPixels());
    }
    auto found = Log::Find("the lesson");
    if (found.size() > complaints) throw RobotError(steps + found.back());
    Print(fmt::format("{}{:5.1f} s  over", steps, Clock::RealNow() - first));
}

void Robot::Drag(Vector2 from, Vector2 to, float seconds) {
    float scale = Device::ScreenSize().y / Canvas::ScreenUnits().y;
    Finger(0, int(PointerInput::Kind::Down), from * scale);
    Run(1.0 / 60);
    int steps = std::max(1, int(seconds * 60));
    for (int i = 1; i <= steps; ++i) {
        Finger(0, int(PointerInput::Kind::Move), glm::mix(from, to, float(i) / float(steps)) * scale);
        Run(1.0 / 60);
    }
    Finger(0, int(PointerInput::Kind::Up), to * scale);
    Run(1.0 / 60);
}

void Robot::Shot(const std::string& file) {
    std::string error;
    if (!surface_) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        surface_ = std::make_unique<Surface>();
        surface_->window = Window::Open({}, error);
        if (!surface_->window) {
            surface_.reset();
            throw RobotError("no picture can be drawn here: " + error);
        }
    }
    if (!screen_) {
        auto renderer = Renderer::Create(error);
        if (!renderer) throw RobotError("no picture can be drawn here: " + error);
        screen_ = std::make_unique<Screen>(std::move(renderer));
    }
    if (!SavePng(screen_->Photograph(), file, error)) throw RobotError(error);
}

// Opens every panel once, with a picture of each if there is a folder for them. Each label has to fit, each text and picture to exist, each
// button to be large enough.
void Robot::Screens(const std::string& folder) {
    constexpr float Finger = 60;  // about 8 mm on a phone
    std::string complaints;
    CFramework::IUIManager& ui = *Mgr::uiMgr();
    if (!folder.empty()) std::filesystem::create_directories(folder);
    for (const std::string& name : Assets::Names("UI")) {
        const CFramework::PanelClass* panel = CFramework::FindPanel(name);
        if (!panel) continue;
        bool stays = ui.Get(*panel);
        game_->OpenPanel(name);
        CFramework::UIObject* open = ui.Get(*panel);
        if (!open) {
            complaints += "\n  " + name + " does not open";
            continue;
        }
        Ref<GameObject> screen = open->m_go(), close;
        Run(0.6);
        if (!folder.empty()) Shot(fmt::format("{}/{}-{}.png", folder, settings_.language, name));
        if (screen)
            for (Text* text : screen->GetAllInChildren<Text>())
                if (text->Laid().IsCut()) complaints += fmt::format("\n  {} is cut off: \"{}\"", text->Object()->Path(), text->GetText());
        if (screen)
            for (Image* image : screen->GetAllInChildren<Image>())
                if (const std::string& name = image->SpriteName(); !name.empty() && !UiResources::Get().HasSprite(name))
                    complaints += fmt::format("\n  {} lacks its picture {}", image->Object()->Path(), name);
        if (screen)
            for (Button* button : screen->GetAllInChildren<Button>()) {
                GameObject& object = *button->Object();
                if (Vector2 size = object.Rect()->Size(); std::min(size.x, size.y) < Finger)
                    complaints += fmt::format("\n  {} is too small for a finger: {} x {}", object.Path(), size.x, size.y);
                if (button->Name() == "CloseBtn") close = &object;
            }
        // Some let him read first.
        auto covers = [&]() -> GameObject* {
            auto hits = close ? Pointers::HitsAt(Vector2(close->Position())) : std::vector<GameObject*>();
            return hits.empty() || hits.front()->IsChildOf(close.Get()) ? nullptr : hits.front();
        };
        for (int i = 0; i < 6 && covers(); ++i) Run(0.5);
        if (GameObject* cover = covers()) complaints += fmt::format("\n  {} is covered by {}", close->Path(), cover->Path());
        if (!stays) ui.Close(*panel, true, true);
        Run(0.5);
    }
    for (const std::string& line : Log::Find("Not contain key")) complaints += "\n  " + line;
    if (!complaints.empty()) throw RobotError("not all screens are as they should be:" + complaints);
}

// Nobody may stand for longer than half a minute over a batch that is complete.
void Robot::Work(float seconds) {
    constexpr double Patience = 30;
    std::map<ProcessingMachineCom*, double> full;  // since when
    for (float left = seconds; left > 0; left -= 1) {
        Run(std::min(left, 1.0f));
        KeepBeltsRunning();
        for (auto* machine : Scenes::FindAll<ProcessingMachineCom>()) {
            if (!machine->IsUnlocked() || machine->CanAddFish()) {
                full.erase(machine);
                continue;
            }
            double since = full.try_emplace(machine, Clock::Now()).first->second;
            if (Clock::Now() - since > Patience + machine->machineModel()->GetCurrentSpeed()) throw RobotError("the worker of " + machine->Object()->Path() + " is stuck");
        }
    }
}

// The tasks before this star are claimed, those of the star itself are done, and the way into the next chapter can be paid.
static void ReachStar(int star) {
    PlayerModel& player = *DataStatic::player();
    ChapterModel& chapter = *player.GetCurrentNormalChapter();
    ChapterInfo& info = chapter.GetChapterInfo();
    info.StarExperience = 0;
    for (info.StarLv = 0; info.StarLv < std::clamp(star, 0, 4); ++info.StarLv) info.StarExperience += chapter.GetCurStarMaxExp();
    for (MissionInfo& mission : info.missions) {
        const MissionData* row = DicStatic::GetMissionDataByMissionId(mission.MissionId);
        if (!row || row->StarGroup > star) continue;
        mission.Value = std::stoi(row->TargetValue);
        mission.IsGet = row->StarGroup < star;
    }
    if (ChapterModel* next = player.GetNextNormalChapter()) {
        CostRes cost = next->GetUnlockCost();
        player.SetMoney(player.GetMoney() + cost.GetRes(eRes::Money), false);
        player.SetStar(player.GetStar() + int(cost.GetRes(eRes::Star).ToDouble()));
    }
    DataStatic::SaveAllData();
}

void Robot::Do(const std::string& line) {
    std::istringstream words(line);
    std::string command;
    if (!(words >> command) || command[0] == '#') return;
    auto word = [&](const char* what) {
        std::string text;
        if (!(words >> text)) throw RobotError(fmt::format("{} needs {}", command, what));
        return text;
    };
    auto number = [&](const char* what) {
        std::string text = word(what);
        char* end = nullptr;
        float value = std::strtof(text.c_str(), &end);
        if (*end) throw RobotError(fmt::format("'{}' is no number", text));
        return value;
    };
    auto rest = [&] {
        std::string text;
        std::getline(words >> std::ws, text);
        return text;
    };
    if (command == "start") return Start(words);
    if (!game_) throw RobotError("nothing runs; begin with start");

    if (command == "restart") {
        End(true);
        Begin();
    } else if (command == "kill") {
        End(false);
        Begin();
    } else if (command == "run") {
        Run(number("seconds"));
    } else if (command == "work") {
        Work(number("seconds"));
    } else if (command == "until") {
        std::string path = word("a path");
        float seconds = number("seconds");
        for (float time = 0; !Find(path); time += 1.0f / 60) {
            if (time >= seconds) throw RobotError(fmt::format("{} did not show within {} s", path, seconds));
            Run(1.0 / 60);
        }
    } else if (command == "chapter") {
        float chapter = number("a chapter, 1 is the starter");
        PlayerModel& player = *DataStatic::player();
        while (float(player.GetCurrentChapterUseIndex()) + 1 < chapter && player.GetNextNormalChapter()) player.ChangeChapter();
        Mgr::sceneMgr()->ChangeToScene();
        Run(8);
    } else if (command == "world") {
        AppStatic().GameType = GameType(int(number("a world, 0 is the harbour")));
    } else if (command == "grow") {
        GrowChapter(int(number("a level for everything")), true);
    } else if (command == "purse") {
        PlayerModel& player = *DataStatic::player();
        bool isFull = word("full or empty") == "full";
        player.SetMoney(isFull ? NumberUtils::ParseBigInteger("987654321000000000000") : BigInteger(0), false);
        player.SetGem(isFull ? 123456 : 0);
        player.SetStar(isFull ? 98765 : 0);
        player.SetConstructionPoints(isFull ? 9876543 : 0, false);
        EvtDispatcher::Trigger(Events::OnUpdateUI);
    } else if (command == "give") {
        std::istringstream props(word("rewards, as in tables"));
        for (std::string prop; std::getline(props, prop, ';');) DataStatic::player()->AddProp(PropInfo::GetNew(std::string_view(prop)), true);
    } else if (command == "gems") {
        std::istringstream levels(rest());
        std::vector<GemType>& slots = DataStatic::player()->GetMergeGemsInfo().gemTypes;
        slots.clear();
        for (int level; levels >> level;) slots.push_back(GemType(level));
    } else if (command == "patient") {
        TakeOver(int(number("a chapter, 1 is the starter")));
    } else if (command == "stars") {
        ReachStar(int(number("how many stars the chapter has, 0 to 4")));
    } else if (command == "look") {
        Vector3 ground{number("x, z and a size"), 0, number("x, z and a size")};
        WorldCamera* camera = WorldCamera::Active();
        if (!camera) throw RobotError("there is no world to look at");
        camera->SetSize(number("x, z and a size"));
        GameObject& eye = *camera->Object();
        eye.SetPosition(eye.Position() + ground - Ray{eye.Position(), eye.Forward()}.OnLevel(0));
        Run(1.0 / 60);
    } else if (command == "clock") {
        Clock::PushCalendar(number("seconds"));
    } else if (command == "pause") {
        Engine::Pause();
    } else if (command == "resume") {
        Engine::Resume(0);
        Run(1.0 / 60);
    } else if (command == "key") {
        if (word("a key") != "back") throw RobotError("the only key is back");
        Input::PushKey(Key::Back);
        Run(1.0 / 60);
    } else if (command == "type") {
        Input::PushText(rest());
        Run(1.0 / 60);
    } else if (command == "net") {
        std::string to = word("on or off");
        if (to != "on" && to != "off") throw RobotError("net is on or off");
        Device::SetNetworkReachable(to == "on");
    } else if (command == "phone") {
        std::ofstream(folder_ + "/phone.json") << rest();
    } else if (command == "tap") {
        std::string path = word("a path");
        if (Vector2 at; std::sscanf(path.c_str(), "%f,%f", &at.x, &at.y) == 2) return TapAt(at * Device::ScreenSize().y / Canvas::ScreenUnits().y);
        Tap(path);
    } else if (command == "reach") {
        Print(InReach());
    } else if (command == "press") {
        std::string path = word("a path"), end = word("what shows in the end");
        std::string missed;  // why the last tap did not reach it: a ship comes back
        for (int taps = 0; !Find(end); ++taps) {
            if (taps == 60) throw RobotError(fmt::format("{} did not show after {} taps {}", end, taps, missed));
            try {
                missed.clear();
                Tap(path);
            } catch (const RobotError& error) {
                missed = error.what();
            }
            Run(1);
        }
    } else if (command == "tap?") {
        if (std::string path = word("a path"); Find(path)) Tap(path);
    } else if (command == "open") {
        std::string panel = word("a panel");
        if (!game_->OpenPanel(panel)) throw RobotError("there is no panel " + panel);
        Run(1.0 / 60);
    } else if (command == "hold") {
        Vector2 at = PlaceOf(Need(word("a path")));
        Finger(0, int(PointerInput::Kind::Down), at);
        Run(number("seconds"));
        Finger(0, int(PointerInput::Kind::Up), at);
        Run(1.0 / 60);
    } else if (command == "drag") {
        Vector2 from, to;
        from.x = number("four places"), from.y = number("four places"), to.x = number("four places"), to.y = number("four places");
        Drag(from, to, number("seconds"));
    } else if (command == "pinch") {
        // Two fingers around the middle.
        float factor = number("a factor");
        if (factor <= 0) throw RobotError("a pinch needs a factor above 0");
        Vector2 middle = Device::ScreenSize() * 0.5f, reach(Device::ScreenSize().x * (factor > 1 ? 0.35f / factor : 0.35f), 0);
        for (int finger : {0, 1}) Finger(finger, int(PointerInput::Kind::Down), middle + reach * (finger ? 1.0f : -1.0f));
        Run(1.0 / 60);
        for (int i = 1; i <= 20; ++i) {
            float now = std::pow(factor, float(i) / 20);
            for (int finger : {0, 1}) Finger(finger, int(PointerInput::Kind::Move), middle + reach * (finger ? now : -now));
            Run(1.0 / 60);
        }
        for (int finger : {0, 1}) Finger(finger, int(PointerInput::Kind::Up), middle + reach * (finger ? factor : -factor));
        Run(1.0 / 60);
    } else if (command == "text") {
        Print(TextOf(Need(word("a path"))));
    } else if (command == "save") {
        std::string path = word("a record");
        size_t slash = path.find('/');
        auto record = Storage::Player().Get(path.substr(0, slash));
        if (!record) throw RobotError("there is no record " + path.substr(0, slash));
        if (slash == std::string::npos) return Print(*record);
        auto json = Json::Parse(*record);
        const Json* at = json ? &*json : nullptr;
        std::istringstream steps(path.substr(slash + 1));
        for (std::string step; at && std::getline(steps, step, '/');)
            at = at->Type() == Json::Kind::List ? &(*at)[size_t(std::atoi(step.c_str()))] : &(*at)[step];
        if (!at) throw RobotError(path + " can't be read");
        Print(at->Type() == Json::Kind::Text ? at->AsText() : at->ToText());
    } else if (command == "tree") {
        std::string out;
        Tree(Need(word("a path")), 0, out);
        if (!out.empty()) out.pop_back();
        Print(out);
    } else if (command == "log") {
        std::string out;
        for (const std::string& found : Log::Find(rest())) out += (out.empty() ? "" : "\n") + found;
        Print(out);
    } else if (command == "clean") {
        for (const std::string& line : Log::Find("error: ")) throw RobotError("something went wrong: " + line);
    } else if (command == "expect") {
        std::string wanted = rest();
        if (last_.find(wanted) == std::string::npos) throw RobotError(fmt::format("expected \"{}\", found \"{}\"", wanted, last_));
    } else if (command == "clumsy") {
        clumsy_.emplace(unsigned(number("a seed")));
    } else if (command == "taught") {
        while (!DataStatic::player()) Run(1.0 / 60);  // a game that has just begun reads its records first
        for (const TutorialScript* script : Lesson::All()) TutorialModel::Inst().Set(script->flag);
    } else if (command == "lesson" || command == "forget") {
        auto type = ParseEnum<TutorialType>(word("a lesson"));
        const TutorialScript* script = type ? TutorialMgr::ScriptOf(*type) : nullptr;
        if (!script) throw RobotError("there is no such lesson");
        TutorialModel::Inst().Set(script->flag, false);
        if (command == "lesson" && !TutorialMgr::Start(*type)) throw RobotError("it can't begin now");
    } else if (command == "home") {
        GoHome();
    } else if (command == "half") {
        FollowHand("", size_t(number("a step")));
    } else if (command == "hand") {
        FollowHand(rest());
    } else if (command == "screens") {
        Screens(rest());
    } else if (command == "shot") {
        Shot(word("a file"));
    } else {
        throw RobotError("there is no command " + command);
    }
}
