//: shader "Project/Effect/Glow"
//: queue 3000
//: blend glow
//: cull off
//: value _Color 1 1 1 1
//: value _Glow 1
//: value _Soft 0
// Light without shadows: blades, bands, halos. _Soft fades it towards both long sides.
#include "frame"
#include "model"

#ifdef VERTEX
out vec3 position, color;
out vec2 uv;
void main() {
    position = toWorld(vec4(inPosition, 1));
    color = linear(inColor.rgb);
    uv = inUV;
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position, color;
in vec2 uv;
out vec4 result;
uniform vec4 _Color;
uniform float _Glow, _Soft;
void main() {
    float a = _Color.a * mix(1., smoothstep(0., .5, .5 - abs(uv.x - .5)), _Soft);
    vec4 seen = develop(vec4(throughAirPart(color * _Color.rgb, position), a));
    result = vec4(seen.rgb * a, a * (1. - _Glow));
}
#endif
