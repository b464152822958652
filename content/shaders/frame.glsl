// What every shader of a camera's picture knows.
layout(std140) uniform Frame0 {
    mat4 toClip;
    mat4 toShadow[3];
    vec4 shadowReach;  // half of what each map covers, in metres; w: how many maps there are
    vec4 shadowLayers;
    vec4 eye;          // w: seconds
    vec4 viewRight;    // from the middle of the picture to its border, a metre ahead; w: the near end of sight
    vec4 viewUp;       // w: the far end of sight
    vec4 viewForward;  // w: the distance in focus
    vec4 sun;          // towards it
    vec4 sunColor;
    vec4 skyLight;     // w: how strongly things mirror the sky
    vec4 groundLight;
    vec4 fog;          // density at the sea, thinning a metre, height of the sea, share
    vec4 ground;       // corner x and z of the map's ground, 1 / its size, its lowest height
    vec4 groundSize;   // heights between lowest and highest, 1 / cells, a cell, height of the water
    vec4 screen;       // size in points and one by it
    vec4 wind;         // way along x and z, gusts, how fast they follow each other
    vec4 look;         // exposure, saturation, contrast, vignette
    vec4 filterColor;  // w: bloom
    vec4 mood;         // hue, sepia, how far the eyes are closed
    vec4 hasMood;      // any of it; where the lids begin and end
    vec4 benders[2];   // who pushes grass aside; w: how far
    vec4 lampCount;
    vec4 lampPlaces[12]; // w: one by the square of its range
    vec4 lampColors[12];
    vec4 ownAir;       // a colour in place of the sky's; w: whether there is one
    vec4 ownReach;     // where it begins, one by its depth, the most it covers
    vec4 clouds;       // the heights between which they hang
};

// From the eye through a place of the picture, to one metre of depth.
vec3 rayAt(vec2 uv) { return viewForward.xyz + viewRight.xyz * (uv.x * 2. - 1.) + viewUp.xyz * (uv.y * 2. - 1.); }

float hash(vec2 p) { p = fract(p * vec2(123.34, 456.21)); p += dot(p, p + 45.32); return fract(p.x * p.y); }

// Even points without a pattern the eye could see, another one for each point of the screen.
float grain(vec2 p) { return fract(52.9829189 * fract(dot(p, vec2(.06711056, .00583715)))); }

const float goldenAngle = 2.39996;

// Points of what is only half there say in their opacity, above the usual 0 to 1, how much their neighbours should take their place.
const float markStep = 16., markSteps = 7.;
float marked(float opacity, float share) { return opacity + markStep * ceil(share * markSteps); }
float markOf(float opacity) { return floor(opacity / markStep) / markSteps; }

#ifdef BREEZE
uniform vec4 _Gusts;     // how fast they come, one by how wide they are
uniform vec4 _Trembling; // how far, how often, how differently from one metre to the next

// The wind of a map that has one of its own: how far it moves what may move by a metre. The far shadows have no gusts, and nothing trembles there.
vec2 blowing(vec3 p) {
    float time = eye.w * wind.w * _Gusts.x, quick = eye.w * _Trembling.y;
    vec2 gust = vec2(sin(time + (p.x * .35 + p.z * .2) * _Gusts.y), cos(time * .8 + p.z * .4 * _Gusts.y));
    vec2 tremble = vec2(sin(quick + dot(p, vec3(1., .7, .4)) * _Trembling.z), cos(quick * 1.3 + dot(p, vec3(.5, 1., .9)) * _Trembling.z));
    return .16 * wind.z * gust + sign(wind.z) * _Trembling.x * tremble + wind.xy;
}

// Blue stands still, red bends most.
vec3 windView(vec3 p, float way) { return mix(vec3(.02, .06, .5), vec3(.9, .05, .02), clamp(length(blowing(p)) * way * 3., 0., 1.)); }
#endif

// One of so many places that cover the unit disc evenly.
vec2 onDisc(int i, int count) {
    float angle = float(i) * goldenAngle;
    return vec2(cos(angle), sin(angle)) * sqrt((float(i) + .5) / float(count));
}

vec3 linear(vec3 c) { return c * (c * (c * .305306011 + .682171111) + .012522878); }
vec3 hex(int h) { return linear(vec3((h >> 16) & 255, (h >> 8) & 255, h & 255) / 255.); }

// Towards the sun along the ground.
vec2 sunward() { return normalize(sun.xz + 1e-5); }

// Cool above, warm towards the sun.
vec3 sky(vec3 d) {
    float y = max(d.y, 0.);
    float s = max(dot(d, sun.xyz), 0.);
    float side = max(dot(normalize(d.xz + 1e-5), sunward()), -1.) * .5 + .5;
    vec3 horizon = mix(vec3(.66, .60, .66), vec3(1.14, .58, .26), side * side);
    vec3 c = mix(horizon, vec3(.26, .47, .62), smoothstep(0., .24 + .22 * side * side, y));
    c = mix(c, vec3(.07, .23, .44), smoothstep(.10, .72, y));
    float s2 = s * s, s4 = s2 * s2;
    c += vec3(1., .46, .14) * (.50 * s4 * s + .9 * pow(s, 40.));
    return c + vec3(1., .70, .38) * (1.8 * pow(s, 350.) + 5. * pow(s, 2600.));
}

// The backdrop of a camera with air of its own: bright where it looks, darker above and below.
vec3 backdrop(vec3 d) { return ownAir.rgb * (1.12 - .55 * smoothstep(-.1, .55, abs(d.y + .02)) + .9 * pow(max(dot(d, normalize(viewForward.xyz)), 0.), 24.)); }

// Air takes on the sky's colour of its direction: gold near the sun, blue away from it. Gives how much stays visible.
vec3 airColor(vec3 d) {
    if (ownAir.w > 0.) return backdrop(d);
#if TIER == 0
    float side = dot(d.xz, sunward()) * .5 + .5, s = max(dot(d, sun.xyz), 0.);
    s *= s; s *= s; s *= s;
    return mix(vec3(.45, .55, .62), vec3(.92, .55, .36), side * side) + vec3(1., .5, .24) * .30 * s;
#else
    float s = max(dot(d, sun.xyz), 0.);
    return sky(normalize(vec3(d.x, max(d.y, .02) * .5 + .03, d.z))) * vec3(.84, .86, .90) + vec3(1., .5, .26) * .22 * pow(s, 8.);
#endif
}

float clearness(vec3 at) {
    vec3 d = at - eye.xyz;
    if (ownAir.w > 0.) return 1. - ownReach.z * smoothstep(0., 1., (length(d) - ownReach.x) * ownReach.y);
    float k = d.y * fog.y;
    float column = abs(k) < 1e-3 ? 1. : (1. - exp(-k)) / k;
    return exp(-fog.x * exp(-fog.y * max(eye.y - fog.z, 0.)) * column * length(d) * fog.w);
}

vec3 throughAir(vec3 c, vec3 at, out float clear) {
    clear = clearness(at);
    return mix(airColor(normalize(at - eye.xyz)), c, clear);
}

// Light of its own: air takes some away and adds nothing.
vec3 throughAirPart(vec3 c, vec3 at) { return c * clearness(at); }

const vec3 eyeful = vec3(.2126, .7152, .0722);

vec3 film(vec3 x) { return clamp((x * (2.51 * x + .03)) / (x * (2.43 * x + .59) + .14), 0., 1.); }

// How colourful pale things become, how much less the colourful ones, and how deep the contrast is.
#if TIER == 3
const vec3 richness = vec3(1.24, .34, .42);
#else
const vec3 richness = vec3(1.10, .28, .20);
#endif

// The film's curve, cool shadows and warm highlights, colours as the screen shows them.
vec3 grade(vec3 c) {
    c = film(c * look.x * .84 * filterColor.rgb);
    float bright = dot(c, eyeful);
    c += mix(vec3(-.009, .0036, .025), vec3(.020, .0054, -.023), smoothstep(.1, .75, bright));
    float spread = max(c.r, max(c.g, c.b)) - min(c.r, min(c.g, c.b));
    c = max(mix(vec3(bright), c, richness.x - richness.y * smoothstep(.35, .95, spread)), 0.);
#if TIER == 0
    return sqrt(c) * 1.04 - .04 * c;
#else
    c = pow(c, vec3(1. / 2.2));
    return mix(c, c * c * (3. - 2. * c), richness.z);
#endif
}

// The lowest tier works with finished colours from the start; all others keep the light for what follows.
vec4 develop(vec4 c) {
#if TIER == 0
    return vec4(grade(c.rgb), c.a);
#else
    return c;
#endif
}
