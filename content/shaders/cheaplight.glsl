// Light for the lowest tier, where a processor draws every point and runs through both sides of every "if".
// Corners work out their finished colours in sun and shade; points only choose between them.
#include "light"

#if TIER == 0
#ifdef VERTEX
out vec3 shady, sunny, onStill, onMoving;

void lightCorner(vec3 color, vec3 n, vec3 at, float through, float glow) {
    vec3 toEye = normalize(eye.xyz - at), lifted = towardsLight(n, through);
    Daylight day = daylight(color, n, toEye, through);
    float clear = clearness(at);
    vec3 added = airColor(-toEye) * (1. - clear) + color * glow * 2.2 * clear;
    shady = grade(day.shady * clear + added);
    sunny = mix(shady, grade(day.sunny * clear + added), overHills(at));
    onStill = liftedOnMap(1, at, lifted);
    onMoving = liftedOnMap(0, at, lifted);
}
#else
in vec3 shady, sunny, onStill, onMoving;

vec3 twoLamps(vec3 at) { return lampColors[0].rgb * lampReach(0, lampPlaces[0].xyz - at) + lampColors[1].rgb * lampReach(1, lampPlaces[1].xyz - at); }

// Finished colours are about the square root of light.
vec3 lightPoint(vec3 at) {
    vec3 c = mix(shady, sunny, splitShadow(onStill, onMoving));
    return sqrt(c * c + shady * shady * twoLamps(at) * .6 * (1.1 - c));
}
#endif
#endif
