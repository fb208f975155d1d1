#include "engine/render/WindowInput.h"

#include "engine/platform/Device.h"
#include "engine/render/Window.h"
#include "engine/ui/Typing.h"
#include "engine/ui/Widget.h"

static void PassEvents(const WindowEvent& e) {
    using K = WindowEvent::Kind;
    PointerInput pointer{PointerInput::Kind::Move, e.pointer, e.position, e.amount};
    switch (e.kind) {
        case K::PointerDown: pointer.kind = PointerInput::Kind::Down; break;
        case K::PointerMove: break;
        case K::PointerUp: pointer.kind = PointerInput::Kind::Up; break;
        case K::Wheel: pointer.kind = PointerInput::Kind::Wheel; break;
        case K::Text: Input::PushText(e.text); return;
        case K::LostFocus:
            Pointers::ReleaseAll();
            Device::OnFocusLost()();
            return;
        case K::KeyDown: {
            static const std::map<std::string, Key> keys = {{"Escape", Key::Back}, {"AC Back", Key::Back}, {"Back", Key::Back}, {"Return", Key::Enter},
                                                            {"Keypad Enter", Key::Enter}, {"Backspace", Key::Backspace}, {"Delete", Key::Delete},
                                                            {"Left", Key::Left}, {"Right", Key::Right}, {"Home", Key::Home}, {"End", Key::End}};
            if (auto key = keys.find(e.key); key != keys.end() && !(e.repeat && key->second == Key::Back)) Input::PushKey(key->second);
            return;
        }
        default: return;
    }
    Input::Push(pointer);
}

WindowInput::Result WindowInput::PassEvents(Window& window) {
    if (const auto& where = Typing::Get().where; where && !window.TakesText()) window.StartTextInput(*where);
    else if (!where && window.TakesText()) window.StopTextInput();
    Result result;
    for (const WindowEvent& e : window.TakeEvents()) {
        result.wantsToQuit |= e.kind == WindowEvent::Kind::Quit;
        result.isTouched |= e.kind != WindowEvent::Kind::Quit && e.kind != WindowEvent::Kind::LostFocus;
        ::PassEvents(e);
    }
    return result;
}
