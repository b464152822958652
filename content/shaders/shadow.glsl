// How much of the sun reaches a place: past the hills, and past things by the rings of shadow maps.
uniform sampler2D _SunMap;

// The ground's own long shadows: below this height the sun is hidden by a hill.
float overHills(vec3 p) {
    float hidden = textureLod(_SunMap, (p.xz - ground.xy) * ground.z, 0.).r * groundSize.x + ground.w;
    return smoothstep(-1., 1.5, p.y - hidden + .6);
}

vec3 onMap(int ring, vec3 p) { return (toShadow[ring] * vec4(p, 1)).xyz * .5 + .5; }

// Places are lifted off their surface by more than a point of the map, or it would shade itself in stripes.
vec3 liftedOnMap(int ring, vec3 p, vec3 n) { return onMap(ring, p + n * shadowReach[ring] * .0022) - vec3(0, 0, .0002); }

// A single sheet is lifted off to its sunny side.
vec3 towardsLight(vec3 n, float through) { return through > 0. && dot(n, sun.xyz) < 0. ? -n : n; }

#ifdef FRAGMENT
uniform sampler2DArrayShadow _ShadowMap;

// 0 in the middle of a map, 1 at its border.
float outwards(vec3 u) { return max(abs(u.x - .5), abs(u.y - .5)) * 2.05; }

float litIn(int ring, vec3 u) { return texture(_ShadowMap, vec4(u.xy, shadowLayers[ring], u.z)); }

// The lowest tier keeps what stands and what moves in two maps, since the first is seldom drawn.
float splitShadow(vec3 still, vec3 moving) {
    float lit = min(outwards(still) < 1. ? litIn(1, still) : 1., outwards(moving) < 1. ? litIn(0, moving) : 1.);
    return shadowReach.w > 0. ? lit : 1.;
}

float softShadow(vec3 p, vec3 n) {
    const int taps = TIER == 1 ? 4 : TIER == 2 ? 8 : 12;
    const vec3 softness = vec3(.022, .08, .30);
    float chance = grain(gl_FragCoord.xy);
    for (int ring = 0; ring < int(shadowReach.w); ring++) {
        vec3 u = onMap(ring, p + n * (softness[ring] * .9 + shadowReach[ring] * .0012)) - vec3(0, 0, .00012);
        // Rings hand over point by point, so that no line shows between them.
        if (outwards(u) > 1. - chance * .12 || u.z > 1.) continue;
        float sum = 0., reach = softness[ring] / (2. * shadowReach[ring]), c = cos(chance * 6.2832) * reach, s = sin(chance * 6.2832) * reach;
        for (int i = 0; i < taps; i++) sum += litIn(ring, u + vec3(mat2(c, s, -s, c) * onDisc(i, taps), 0));
        return sum / float(taps);
    }
    return 1.;
}

float shadow(vec3 p, vec3 n) {
#if TIER == 0
    return min(overHills(p), splitShadow(liftedOnMap(1, p, n), liftedOnMap(0, p, n)));
#else
    float hills = overHills(p);
    return hills > 0. ? min(hills, softShadow(p, n)) : 0.;
#endif
}

// For a place in the air, where no surface can shade itself.
float airShadow(vec3 p) {
    if (shadowReach.w == 0.) return overHills(p);
    int ring = outwards(onMap(1, p)) < 1. ? 1 : 2;
    return min(overHills(p), litIn(ring, onMap(ring, p)));
}
#endif
