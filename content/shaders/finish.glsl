//: shader "Hidden/Finish"
// From light to colours: bloom, the film's curve, cool shadows and warm highlights, darker corners. Pass 1 adds a mood.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Bloom, _Shafts;
uniform vec4 _Place; // sun on the screen, share of shafts, share of bloom

// Enlarges, and smooths stairs on the way by looking along their edge. Green stands for brightness, since one look gives it for four points.
vec3 enlarged(vec2 p) {
    vec4 g = textureGather(_Source, uv, 1);
    vec2 way = vec2(g.x + g.y - g.w - g.z, g.w + g.x - g.z - g.y);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + .09), -3., 3.) * p * .4;
    return (texture(_Source, uv - way).rgb + texture(_Source, uv + way).rgb) * .5;
}

// Poison, death, closing eyes.
vec3 moody(vec3 c) {
    if (mood.x != 0.) {
        const vec3 k = vec3(.57735);
        c = c * cos(mood.x) + cross(k, c) * sin(mood.x) + k * dot(k, c) * (1. - cos(mood.x));
    }
    float grey = dot(c, eyeful);
    c = mix(vec3(grey), c, look.y);
    c = mix(c, grey * vec3(1.06, 1., .90), mood.y);
    c = clamp((c - .5) * look.z + .5, 0., 1.);
    float lid = abs(uv.y - .5) * 2.;
    return c * (1. - mood.z * smoothstep(hasMood.z * (1. - mood.z), hasMood.y * (1.15 - mood.z), lid));
}

void main() {
    vec2 p = 1. / vec2(textureSize(_Source, 0));
#if TIER == 0
    vec3 c = enlarged(p);
#else
    vec3 c = texture(_Source, uv).rgb;
    vec3 near = (texture(_Source, uv + vec2(p.x, 0)).rgb + texture(_Source, uv - vec2(p.x, 0)).rgb
        + texture(_Source, uv + vec2(0, p.y)).rgb + texture(_Source, uv - vec2(0, p.y)).rgb) * .25;
    c = max(c + clamp(c - near, -.06, .06) * .35, 0.);
    if (_Place.w > 0.) {
        vec3 soft = texture(_Bloom, uv).rgb;
        c += max(soft - .7, 0.) * .30 * _Place.w;
        c = mix(c, soft, .02);
    }
    if (_Place.z > 0.) c += texture(_Shafts, uv).rgb * _Place.z * .4;
    c = grade(c);
#endif
#if PASS == 1
    c = moody(c);
#endif
    vec2 q = uv - .5;
    float corner = dot(q * vec2(1., .95), q * vec2(1., .95)) * 1.9;
    // On finished colours, which are about the square root of light.
    c *= 1. - .25 * corner * sqrt(corner) * look.w;
#if TIER > 0
    c += (grain(gl_FragCoord.xy) - .5) / 255.;
#endif
    result = vec4(c, 1);
}
#endif
