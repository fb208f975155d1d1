// content/models/worker.glb becomes "Model/worker". worker.clip beside it becomes "Anim/worker", and each clip in it
// has an entry with its length: "Anim/worker/walk".
#include "Builder.h"
#include "ModelConverter.h"
#include "engine/anim/Animator.h"

#include <charconv>

static void AddClips(Builder& builder) {
    for (const std::string& file : builder.Find("models", {".clip"}))
        builder.Add(file, [file](Step& step) {
            std::string text = step.Read(file);
            std::string name = Builder::NameOf(file);
            std::string made = step.Write("Anim/" + name + ".clip", text);
            step.Index({.kind = "Anim", .name = name, .file = made});
            std::istringstream lines(text);
            int number = 0;
            for (std::string line; std::getline(lines, line);) {
                ++number;
                if (!line.starts_with("clip ")) continue;
                std::istringstream words(line);
                std::string word, clip, length;
                words >> word >> clip >> length;
                float seconds = 0;
                auto [end, error] = std::from_chars(length.data(), length.data() + length.size(), seconds);
                if (length.empty() || error != std::errc() || end != length.data() + length.size() || !(seconds >= 0))
                    Step::Fail(file, number, "a clip needs a name and a length in seconds: clip walk 0.8 loop");
                step.Index({.kind = "Anim", .name = name + "/" + clip, .file = made, .seconds = seconds});
            }
        });
}
static const Kind clips(AddClips);

// worker.animator: the states and switches of a figure, kind "Animator".
static void AddAnimators(Builder& builder) {
    for (const std::string& file : builder.Find("models", {".animator"}))
        builder.Add(file, [file](Step& step) {
            std::string text = step.Read(file), name = Builder::NameOf(file);
            try {
                AnimatorFile::Parse(text);
            } catch (const std::exception& e) {
                Step::Fail(file, std::atoi(e.what()), std::strchr(e.what(), ' ') + 1);
            }
            step.Index({.kind = "Animator", .name = name, .file = step.Write("Animator/" + name + ".animator", text)});
        });
}
static const Kind animators(AddAnimators);

static void AddModels(Builder& builder) {
    for (const std::string& file : builder.Find("models", {".glb"}))
        builder.Add(file, [file](Step& step) {
            std::string model = step.Read(file);
            if (!model.starts_with("glTF")) Step::Fail(file, 0, "this is no glb model");
            std::string name = Builder::NameOf(file), baked;
            try {
                baked = ConvertGlb(model);
            } catch (const std::exception& e) {
                Step::Fail(file, 0, e.what());
            }
            step.Index({.kind = "Model", .name = name, .file = step.Write("Model/" + name + ".model", baked)});
        });
}
static const Kind models(AddModels);
