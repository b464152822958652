// Sun with shadows, sky and ground light, air.
#ifdef FRAGMENT
uniform sampler2DArrayShadow _ShadowMap;
uniform sampler2D _SunMap;

// The ground's own long shadows: below this height the sun is hidden by a hill.
float overHills(vec3 p) {
    vec2 uv = (p.xz - ground.xy) * ground.z;
    float hidden = texture(_SunMap, uv).r * groundSize.x + ground.w;
    return smoothstep(-1., 1.5, p.y - hidden + .6);
}

float inMap(int i, vec3 p, float back, out bool inside) {
    vec3 u = (toShadow[i] * vec4(p, 1)).xyz * .5 + .5;
    vec2 edge = abs(u.xy - .5);
    inside = max(edge.x, edge.y) < .485;
    return inside ? texture(_ShadowMap, vec4(u.xy, shadowLayers[i], u.z - back)) : 1.;
}

// The lowest tier keeps what moves and what stands in two maps, since the second is seldom drawn.
float thingShadow(vec3 p, vec3 n) {
    bool inside;
    // Off the surface by more than a point of the map, or it would shade itself in stripes.
    float still = shadowReach.w > 1. ? inMap(1, p + n * shadowReach.y * .0022, .0005, inside) : 1.;
    return still > 0. && shadowReach.w > 0. ? min(still, inMap(0, p + n * shadowReach.x * .0022, .0005, inside)) : still;
}

float shadow(vec3 p, vec3 n) {
    float hills = overHills(p);
#ifdef BAKED
    return hills;
#elif TIER == 0
    return hills > 0. ? min(hills, thingShadow(p, n)) : 0.;
#else
    int maps = int(shadowReach.w);
    for (int i = 0; i < maps; i++) {
        vec3 q = p + n * (.01 + shadowReach[i] * .0016);
        vec3 u = (toShadow[i] * vec4(q, 1)).xyz * .5 + .5;
        vec2 edge = abs(u.xy - .5);
        if (max(edge.x, edge.y) > .485 || u.z > 1.)
            continue;
        float z = u.z - .0003;
        float soft = (i == 0 ? .022 : i == 1 ? .10 : .34) / (2. * shadowReach[i]);
        float turn = grain(gl_FragCoord.xy) * 6.2832, sum = 0.;
        const int taps = TIER == 1 ? 4 : 12;
        for (int k = 0; k < taps; k++) {
            float r = sqrt((float(k) + .5) / float(taps)) * soft, a = turn + float(k) * 2.39996;
            sum += texture(_ShadowMap, vec4(u.xy + vec2(cos(a), sin(a)) * r, shadowLayers[i], z));
        }
        return min(hills, sum / float(taps));
    }
    return hills;
#endif
}

// For a place in the air, where no surface can shade itself.
float airShadow(vec3 p) {
    bool inside;
    float lit = shadowReach.w > 1. ? inMap(1, p, 0., inside) : 1.;
    return min(overHills(p), shadowReach.w > 2. && !inside ? inMap(2, p, 0., inside) : lit);
}

// Lamps, fires and flashes. They reach a little round corners, as light does that has bounced once.
vec3 lampLight(vec3 at, vec3 n) {
    vec3 sum = vec3(0);
    for (int i = 0; i < int(lampCount.x); i++) {
        vec3 way = lampPlaces[i].xyz - at;
        float square = dot(way, way), share = square * lampPlaces[i].w, left = max(1. - share, 0.);
        sum += lampColors[i].rgb * (left * left / (1. + share * 10.) * max(dot(n, way) * inversesqrt(square + .01) * .8 + .2, 0.));
    }
    return sum;
}

// Gives the light of a surface; the fourth value is the share that comes from all around and can be kept off by what stands near.
vec4 shade(vec3 color, vec3 n, vec3 at, float through, float gloss, float glow) {
#ifdef BAKED
    vec3 toEye = vec3(0, 1, 0);
#else
    vec3 toEye = normalize(eye.xyz - at);
#endif
    float facing = dot(n, sun.xyz), up = n.y * .5 + .5;
    vec3 light = sunColor.rgb * shadow(at, n);
    float front = max(dot(n, toEye), 0.);
#if TIER == 0
    vec3 c = color * light * mix(max(facing, 0.), clamp(facing * .5 + .5, 0., 1.) * .75, through * .8);
    vec3 around = mix(groundLight.rgb, skyLight.rgb, up) + vec3(.16, .13, .13) + vec3(.13) * front;
    around += vec3(.37, .21, .10) * max(dot(n.xz, normalize(sun.xz)), 0.);
    float rim = 1. - front; rim *= rim; rim *= rim;
    vec3 ambient = color * around + (color * .6 + .06) * skyLight.rgb * rim * .55 * up;
    c += light * (color * .8 + .03) * rim * .7 * max(facing + .45, 0.);
#else
    vec3 c = color * light * mix(max(facing, 0.), clamp(facing * .5 + .5, 0., 1.) * .75, through * .8);
    c += color * vec3(1.05, 1., .62) * light * through * (.08 + .55 * pow(max(dot(-toEye, sun.xyz), 0.), 3.));
    vec3 around = mix(groundLight.rgb, skyLight.rgb, up) * 1.02;
    around += vec3(.375, .21, .0975) * max(dot(normalize(n.xz + 1e-4), normalize(sun.xz)), 0.) * length(n.xz) + vec3(.16, .13, .13);
    float rim = pow(1. - front, 4.);
    vec3 ambient = color * (around + vec3(.13, .13, .125) * front) + (color * .6 + .06) * skyLight.rgb * rim * .55 * up;
    vec3 middle = normalize(toEye + sun.xyz);
    float shine = pow(max(dot(n, middle), 0.), mix(12., 140., gloss)) * mix(.03, 1.6, gloss * gloss) * step(0., facing);
    c += light * shine * (.25 + gloss);
    if (gloss > .2) {
        vec3 mirrored = reflect(-toEye, n);
        vec3 seen = sky(vec3(mirrored.x, abs(mirrored.y), mirrored.z));
        ambient += mix(vec3(dot(seen, vec3(.33))), seen, .18) * gloss * gloss * (.05 + .5 * rim);
    }
    c += light * (color * .8 + .03) * rim * .9 * max(facing + .45, 0.);
#endif
#ifdef BAKED
    return vec4(c + ambient, 1);
#endif
    vec3 whole = c + ambient + color * (lampLight(at, n) + glow * 2.2);
    float clear;
    vec3 seen = throughAir(whole, at, clear);
    return vec4(seen, clamp(dot(ambient, eyeful) * clear / max(dot(seen, eyeful), 1e-4), 0., 1.));
}
#endif
