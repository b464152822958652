//: shader "Hidden/Occlusion"
// At half size: how open the surroundings of each point are (red), its depth (green), and how much sunlit air lies before it (blue).
// Sixteen neighbours look into different directions in pass 0, and share what they saw in pass 1.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#if PASS == 0
#include "shadow"
uniform sampler2D _Metres;

const int order[16] = int[](0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5);

vec3 placeAt(ivec2 p) {
    p = clamp(p, ivec2(0), ivec2(screen.xy) - 1);
    return rayAt((vec2(p) + .5) * screen.zw) * texelFetch(_Metres, p, 0).r;
}

// Along the nearer of two neighbours, or edges would get wrong slopes.
vec3 slope(ivec2 p, vec3 here, ivec2 way) {
    vec3 before = here - placeAt(p - way), after = placeAt(p + way) - here;
    return dot(before, before) > 0. && (dot(before, before) < dot(after, after) || dot(after, after) == 0.) ? before : after;
}

float openness(ivec2 p, vec3 here, float depth, float share) {
    const int taps = TIER == 3 ? 16 : 10;
    vec3 n = normalize(cross(slope(p, here, ivec2(1, 0)), slope(p, here, ivec2(0, 1))));
    n = faceforward(n, here, n);
    float reach = clamp(depth * .13, .3, 2.2), points = min(reach / (depth * length(viewUp.xyz)) * .5, .14) * screen.y, closed = 0.;
    for (int i = 0; i < taps; i++) {
        float out1 = (float(i) + fract(share * 5.)) / float(taps), turn = share * 6.2832 + float(i) * goldenAngle;
        vec3 way = placeAt(p + ivec2(vec2(cos(turn), sin(turn)) * (5. + out1 * points))) - here;
        float far = length(way) + 1e-4;
        closed += max((dot(way, n) - .015 - depth * .001) / far - .08, 0.) * smoothstep(reach * 1.8, reach * .6, far);
    }
    return max(1. - closed / float(taps) * 3., 0.);
}

float sunlitAir(vec3 here, float share) {
    const int steps = TIER == 3 ? 16 : 8;
    float far = min(length(here), 70.), lit = 0.;
    vec3 way = normalize(here);
    for (int i = 0; i < steps; i++) lit += airShadow(eye.xyz + way * far * (float(i) + share) / float(steps));
    return lit / float(steps) * (1. - exp(-far * .035));
}

void main() {
    ivec2 cell = ivec2(gl_FragCoord.xy), p = min(cell * 2, ivec2(screen.xy) - 1);
    float share = (float(order[(cell.y & 3) * 4 + (cell.x & 3)]) + .5) / 16., depth = texelFetch(_Metres, p, 0).r;
    vec3 here = placeAt(p);
    result = vec4(depth < 250. ? openness(p, here, depth, share) : 1., depth, sunlitAir(here, share), 1);
}
#else
uniform sampler2D _Source;

vec4 at(ivec2 p) { return texelFetch(_Source, clamp(p, ivec2(0), textureSize(_Source, 0) - 1), 0); }

// One by the depth changes evenly over a flat surface, however slanted it is.
float slant(ivec2 p, float here, ivec2 way) {
    float before = here - 1. / at(p - way).g, after = 1. / at(p + way).g - here;
    return abs(before) < abs(after) ? before : after;
}

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy);
    float depth = at(p).g, here = 1. / depth, all = 0.;
    vec2 change = vec2(slant(p, here, ivec2(1, 0)), slant(p, here, ivec2(0, 1))), sum = vec2(0);
    for (int y = -2; y <= 2; y++) for (int x = -2; x <= 2; x++) {
        vec4 other = at(p + ivec2(x, y));
        float off = min(abs(1. / other.g - here - dot(change, vec2(x, y))), abs(1. / other.g - here)) * depth;
        // The outer rows hold the same directions, so each counts half.
        float share = (abs(x) == 2 ? .5 : 1.) * (abs(y) == 2 ? .5 : 1.) * smoothstep(.16, .06, off);
        sum += other.rb * share;
        all += share;
    }
    result = vec4(sum.x / all, depth, sum.y / all, 1);
}
#endif
#endif
