// The light on a surface: warm where the sun reaches, cool and bright where it does not.
#include "shadow"

// A lamp, a fire or a flash, with the way to it.
float lampReach(int lamp, vec3 way) {
    float share = dot(way, way) * lampPlaces[lamp].w, left = max(1. - share, 0.);
    return left * left / (1. + share * 10.);
}

// Pale things take less of the sun, as an eye would see them: white stone keeps its form and turns to gold instead of burning out.
vec3 inSun(vec3 color) { return color / (1. + vec3(1.2, 1.45, 1.8) * max(dot(color, eyeful) - .14, 0.)); }

// Yellow stone under a blue sky would be mud. So dull colours give way to the sky's in the shade; strong ones stay themselves.
vec3 inShade(vec3 color) {
    float most = max(color.r, max(color.g, color.b)), dull = min(color.r, min(color.g, color.b)) / (most + 1e-4);
    return mix(color, vec3(dot(color, eyeful)), clamp(dull * .8 - .12, 0., .14));
}

// A little light comes from the eye, for backlit figures. People get more, or nobody would find them under trees.
#ifdef SKINNED
const float fromEye = .7;
#else
const float fromEye = .16;
#endif

// From all around: the sky above, the ground below, the glow of the evening from the sun's side.
vec3 surroundings(vec3 n, float front) {
    float up = n.y * .5 + .5, evening = max(dot(n.xz, sunward()), 0.);
    return mix(groundLight.rgb * .9, skyLight.rgb * 1.28, up * (1.35 - .35 * up)) + vec3(.34, .17, -.10) * evening + vec3(.12, .05, .14) + fromEye * front;
}

// What a dull surface gives back without the sun, and with it.
struct Daylight {
    vec3 shady, sunny;
    vec3 around; // the part of the sunny light that does not come from the sun
    float rim;
};

Daylight daylight(vec3 color, vec3 n, vec3 toEye, float through) {
    float facing = dot(n, sun.xyz), toSun = -dot(toEye, sun.xyz), behind = max(toSun, 0.), front = max(dot(n, toEye), 0.);
    float rim = (1. - front) * (1. - front) * (1. - front) * (1. - front);
    // Leaves and cloth are lit from behind, too.
    float direct = mix(max(facing, 0.) * (1.75 - .88 * facing), (facing * .5 + .5) * .75, through * .8);
    float edge = rim * (1.1 - .7 * n.y * n.y) * max(facing + .3, 0.);
    // The sky shines through leaves, so they aren't black from below.
    vec3 tamed = inSun(color), sky = surroundings(vec3(n.x, mix(n.y, abs(n.y), through), n.z), front), sheen = (color * .6 + .06) * skyLight.rgb * rim * .25 * (n.y + 1.);
    vec3 shady = inShade(color) * sky + sheen, around = mix(shady, tamed * vec3(.92, .86, .80) * sky + sheen, min(direct * 3., 1.));
    vec3 rays = tamed * (direct + vec3(1.05, 1., .62) * through * (.08 + .55 * behind * behind * behind)) + (tamed * .8 + .03) * edge;
    // With the sun at one's back everything is lit, and the eye narrows.
    return Daylight(shady, around + rays * sunColor.rgb * (.86 + .28 * toSun), around, rim);
}

#if defined(FRAGMENT) && TIER > 0
// Lamps reach a little round corners, as light does that has bounced once.
vec3 lampLight(vec3 at, vec3 n) {
    vec3 sum = vec3(0);
    for (int i = 0; i < int(lampCount.x); i++) {
        vec3 way = lampPlaces[i].xyz - at;
        sum += lampColors[i].rgb * lampReach(i, way) * max(dot(n, way) * inversesqrt(dot(way, way) + .01) * .8 + .2, 0.);
    }
    return sum;
}

vec3 gleam(vec3 n, vec3 toEye, float lit, float gloss, float rim) {
    float peak = pow(max(dot(n, normalize(toEye + sun.xyz)), 0.), mix(12., 140., gloss)) * mix(.03, 1.6, gloss * gloss);
    vec3 seen = sunColor.rgb * lit * peak * (.25 + gloss) * step(0., dot(n, sun.xyz));
    if (gloss > .2) {
        vec3 way = reflect(-toEye, n), mirrored = sky(vec3(way.x, abs(way.y), way.z));
        seen += mix(vec3(dot(mirrored, vec3(.33))), mirrored, .3) * gloss * gloss * (.05 + .5 * rim) * skyLight.w;
    }
    return seen;
}

// The fourth value is the share of the light that comes from all around and can be kept off by what stands near.
vec4 shade(vec3 color, vec3 n, vec3 at, float through, float gloss, float glow) {
    vec3 toEye = normalize(eye.xyz - at);
    Daylight day = daylight(color, n, toEye, through);
    float lit = shadow(at, towardsLight(n, through)), clear;
    vec3 own = mix(day.shady, day.sunny, lit) + gleam(n, toEye, lit, gloss, day.rim) + color * (lampLight(at, n) + glow * 2.2);
    vec3 seen = throughAir(own, at, clear);
    return vec4(seen, clamp(dot(mix(day.shady, day.around, lit), eyeful) * clear / max(dot(seen, eyeful), 1e-4), 0., 1.));
}
#endif
