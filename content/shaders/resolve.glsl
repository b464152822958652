//: shader "Hidden/Resolve"
// Several samples (pass 1) become one point, each the less important the brighter it is. Corners get darker, beams stand in the air.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#if PASS == 0
uniform sampler2D _Source;
#else
uniform sampler2DMS _Source;
#endif
uniform sampler2D _Occlusion, _Metres;
uniform vec4 _Place; // samples, whether there is occlusion

// Openness and sunlit air out of their smaller picture, from those neighbours that lie at this point's own depth.
vec2 surroundings(ivec2 p) {
    float depth = texelFetch(_Metres, p, 0).r, all = 0.;
    vec2 sum = vec2(0);
    for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++) {
        ivec2 cell = clamp(p / 2 + ivec2(x, y), ivec2(0), textureSize(_Occlusion, 0) - 1);
        vec4 other = texelFetch(_Occlusion, cell, 0);
        vec2 away = vec2(cell * 2 - p);
        float off = abs(other.g - depth) / depth * 20., share = exp2(-dot(away, away) * .3) / (1. + off * off * off * off);
        sum += other.rb * share;
        all += share;
    }
    return all > 0. ? sum / all : vec2(1, 0);
}

// Dust shines most when one looks towards the sun.
vec3 beams(float air) {
    float toSun = dot(normalize(rayAt(uv)), sun.xyz), spread = 1.36 - 1.2 * toSun;
    return sunColor.rgb * vec3(1., .80, .60) * air * fog.x * fog.w * (-.2 + 3. / (spread * sqrt(spread)));
}

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy);
    vec2 around = _Place.y > 0. ? surroundings(p) : vec2(1, 0);
    vec3 sum = vec3(0), closed = (1. - around.x) * vec3(1., .98, .88);
    float all = 0., mark = 0.;
    for (int i = 0; i < int(_Place.x); i++) {
        vec4 c = texelFetch(_Source, p, i);
        mark = max(mark, markOf(c.a));
        c.a = min(mod(c.a, markStep), 1.);
        // The opacity tells how much of the light came from all around.
        c.rgb = clamp(c.rgb, 0., 60.) * (1. - closed * (c.a * .62 + .26 * step(.001, c.a)));
        float share = 1. / (1. + max(c.r, max(c.g, c.b)));
        sum += c.rgb * share;
        all += share;
    }
    result = vec4(sum / all + beams(around.y), marked(1., mark));
}
#endif
