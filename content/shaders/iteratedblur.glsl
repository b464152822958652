//: shader "Hidden/RenderFeature/IteratedBlur"
// Four points around, farther away with each pass.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;
uniform float _Offset;

void main() {
    vec2 p = _Offset / vec2(textureSize(_Source, 0));
    result = (texture(_Source, uv + p) + texture(_Source, uv - p) + texture(_Source, uv + vec2(p.x, -p.y)) + texture(_Source, uv + vec2(-p.x, p.y))) * .25;
}
#endif
