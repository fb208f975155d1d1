#pragma once
// The programs that the graphics card runs for each vertex and pixel. Keep the fragment shaders as short as possible: a processor may have
// to run them for a million pixels in every frame.

constexpr const char* SolidVertex = R"(#version 300 es
in vec3 place;
in vec4 color;
uniform vec4 picture;
out highp vec4 ink;
void main() {
    gl_Position = vec4(place.xy * picture.xy + picture.zw, place.z, 1.0);
    ink = color;
})";
constexpr const char* SolidPixel = R"(#version 300 es
in highp vec4 ink;
out highp vec4 pixel;
void main() { pixel = ink; })";

constexpr const char* QuadVertexShader = R"(#version 300 es
in vec3 place;
in vec2 uv;
in vec4 color;
uniform mat4 matrix;
out vec2 at;
out lowp vec4 ink;
void main() {
    gl_Position = matrix * vec4(place, 1.0);
    at = uv;
    ink = vec4(color.rgb * color.a, color.a);
})";
// Begins the fragment shaders for quads. Colours are multiplied by alpha before blending, so that one blend function fits every QuadLook.
constexpr const char* QuadPixelHead = R"(#version 300 es
precision mediump float;
in highp vec2 at;
in lowp vec4 ink;
uniform sampler2D page;
out lowp vec4 pixel;
)";
// Because of the -0.4, a smaller copy of the sprite is used only where it is hardly enlarged.
constexpr const char* SpritePixel = "void main() { pixel = texture(page, at, -0.4) * ink; }";
constexpr const char* TextPixel = "void main() { pixel = ink * texture(page, at).r; }";
constexpr const char* AddPixel = "void main() { pixel = vec4((texture(page, at, -0.4) * ink).rgb, 0.0); }";
constexpr const char* GrayPixel = R"(void main() {
    vec4 c = texture(page, at, -0.4) * ink;
    pixel = vec4(vec3(dot(c.rgb, vec3(0.30, 0.59, 0.11))), c.a);
})";
constexpr const char* BlurredPixel = R"(void main() {
    vec2 one = 3.0 / vec2(textureSize(page, 0));
    vec4 sum = textureLod(page, at, 2.0) * 2.0;
    for (int i = 0; i < 6; i++) {
        float a = float(i) * 1.0472;
        sum += textureLod(page, at + one * vec2(cos(a), sin(a)), 2.0) + textureLod(page, at + 2.2 * one * vec2(sin(a), cos(a)), 2.0) * 0.5;
    }
    pixel = sum / 11.0 * ink;
})";
// Shows a texture as it is. A processor draws upright rectangles several times as fast when their shader only reads the texture, in full precision.
constexpr const char* PlainVertex = R"(#version 300 es
in vec3 place;
in vec2 uv;
uniform mat4 matrix;
out highp vec2 at;
void main() {
    gl_Position = matrix * vec4(place, 1.0);
    at = uv;
})";
constexpr const char* PlainPixel = R"(#version 300 es
precision highp float;
in highp vec2 at;
uniform highp sampler2D page;
out highp vec4 pixel;
void main() { pixel = texture(page, at); })";
// Multiplies what is behind: the texture says how dark, the colour's alpha how strongly.
constexpr const char* ShadePixel = "void main() { pixel = vec4(1.0 - texture(page, at).rgb * ink.a, 1.0); }";
