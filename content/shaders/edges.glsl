//: shader "Hidden/Edges"
// Smooths the stairs of a finished picture by looking along the edge they belong to.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;

vec3 at(vec2 points) { return texture(_Source, uv + points / vec2(textureSize(_Source, 0))).rgb; }

void main() {
    vec3 here = at(vec2(0));
    vec4 corners = eyeful * mat4x3(at(vec2(-.5, -.5)), at(vec2(.5, -.5)), at(vec2(-.5, .5)), at(vec2(.5, .5)));
    float middle = dot(here, eyeful), low = min(middle, min(min(corners.x, corners.y), min(corners.z, corners.w)));
    float high = max(middle, max(max(corners.x, corners.y), max(corners.z, corners.w)));
    vec2 way = vec2(corners.z + corners.w - corners.x - corners.y, corners.x + corners.z - corners.y - corners.w);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + .012), -7., 7.);
    vec3 near = (at(way / 6.) + at(-way / 6.)) * .5, far = near * .5 + (at(way / 2.) + at(-way / 2.)) * .25;
    float reached = dot(far, eyeful);
    result = vec4(high - low < .035 ? here : reached < low || reached > high ? near : far, 1);
}
#endif
