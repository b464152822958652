//: shader "Project/Water"
//: queue 2900
//: blend mix
//: cull off
//: value _Calm 0
// Sea, lakes and pools: clear over sand, deep blue farther out, foam where it meets land.
#include "frame"
#include "model"
#include "light"

#ifdef VERTEX
out vec3 position;
void main() {
    position = toWorld(vec4(inPosition, 1));
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position;
out vec4 result;
uniform sampler2D _Noise, _HeightMap;
uniform float _Calm;

#include "sea"

void main() {
    vec2 uv = (position.xz - ground.xy) * ground.z;
    // Shallows end softly with the map.
    vec2 border = min(uv, 1. - uv) * 20.;
    float deep = mix(9., position.y - (texture(_HeightMap, uv).r * groundSize.x + ground.w), ground.z > 0. ? clamp(min(border.x, border.y), 0., 1.) : 0.);
    result = develop(seaColor(position, deep, _Calm, shadow(position, vec3(0, 1, 0))));
}
#endif
