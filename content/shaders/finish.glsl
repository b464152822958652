//: shader "Hidden/Finish"
// From light to colours: bloom, the film's curve, cool shadows and warm highlights, darker corners.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Bloom, _Shafts;
uniform vec4 _Place; // sun on the screen, share of shafts, share of bloom

// Smooths stairs by looking along the edge they belong to.
vec3 smoothed(vec2 p) {
    vec3 c = texture(_Source, uv).rgb;
    const vec3 seen = vec3(.3, .6, .1);
    float m = dot(c, seen), a = dot(texture(_Source, uv + vec2(-p.x, p.y)).rgb, seen), b = dot(texture(_Source, uv + p).rgb, seen),
        d = dot(texture(_Source, uv - p).rgb, seen), e = dot(texture(_Source, uv + vec2(p.x, -p.y)).rgb, seen);
    float low = min(m, min(min(a, b), min(d, e))), high = max(m, max(max(a, b), max(d, e)));
    if (high - low < max(.04, high * .12)) return c;
    vec2 way = vec2(d + e - a - b, a + d - b - e);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + (a + b + d + e) * .03 + .008), -4., 4.) * p;
    vec3 near = (texture(_Source, uv - way * .167).rgb + texture(_Source, uv + way * .167).rgb) * .5;
    vec3 wide = near * .5 + (texture(_Source, uv - way * .5).rgb + texture(_Source, uv + way * .5).rgb) * .25;
    float w = dot(wide, seen);
    return w < low || w > high ? near : wide;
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
    vec3 c = smoothed(p);
#else
    vec3 c = texture(_Source, uv).rgb;
    vec3 near = (texture(_Source, uv + vec2(p.x, 0)).rgb + texture(_Source, uv - vec2(p.x, 0)).rgb
        + texture(_Source, uv + vec2(0, p.y)).rgb + texture(_Source, uv - vec2(0, p.y)).rgb) * .25;
    c = max(c + clamp(c - near, -.06, .06) * .35, 0.);
    if (_Place.w > 0.) {
        vec3 soft = texture(_Bloom, uv).rgb;
        c += max(soft - .55, 0.) * .30 * _Place.w * filterColor.w;
        c = mix(c, soft, .035);
    }
    if (_Place.z > 0.) c += texture(_Shafts, uv).rgb * _Place.z;
    c = grade(c);
#endif
    if (hasMood.x > 0.) c = moody(c);
    vec2 q = uv - .5;
    float corner = dot(q * vec2(1., .95), q * vec2(1., .95)) * 1.9;
    // On finished colours, which are about the square root of light.
    c *= 1. - .30 * corner * sqrt(corner) * look.w;
    result = vec4(c + (grain(gl_FragCoord.xy) - .5) / 255., 1);
}
#endif
