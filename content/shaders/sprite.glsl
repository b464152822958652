//: shader "Hidden/Sprites"
//: queue 3000
//: blend glow
//: cull off
// Smoke, sparks, flashes, lines and marks: every copy is one square with a shape of its own. Light, air and the film's curve are worked out
// at the corners, so that a point costs little more than its shape.
#include "frame"

const int Facing = 0, Streak = 1, Flat = 2, Drawn = 3;
const int Puff = 0, Cloud = 1, Fire = 2, Glow = 3, Flash = 4, Ring = 5, Chip = 6, Shard = 7, Tongue = 8, Cross = 9, Bubble = 10, Pane = 11,
    Border = 12, Swipe = 13, Line = 14, Mark = 15;

#ifdef VERTEX
layout(location = 8) in vec4 place;   // w: size
layout(location = 9) in vec4 way;     // streaks: how far they fly in a blink; flat ones: across; w: the ground. Lines: their end and its size
layout(location = 10) in vec4 tint;
layout(location = 11) in vec4 nature; // how it lies and its shape, turn, age, share of glow
out vec3 uv;                          // z: above the ground
flat out vec4 dull, bright;           // w: how much it covers; the share of glow
flat out vec4 kind;                   // shape, its own chance, age, size
flat out vec2 sunSide;

void main() {
    vec2 q = vec2(gl_VertexID == 1 || gl_VertexID == 2 || gl_VertexID == 4, gl_VertexID == 2 || gl_VertexID >= 4) * 2. - 1.;
    int lies = int(nature.x) / 16, shape = int(nature.x) % 16;
    vec3 at = lies == Drawn && q.y > 0. ? way.xyz : place.xyz;
    float far = length(eye.xyz - at) + 1e-4, cover = tint.a;
    vec3 toEye = (eye.xyz - at) / far, across = lies == Flat ? way.xyz : -toEye;
    vec3 side = normalize(cross(abs(across.y) > (lies == Flat ? .9 : .999) ? vec3(1, 0, 0) : vec3(0, 1, 0), across)), top = cross(across, side);
    float c = cos(nature.y), s = sin(nature.y);
    vec3 x = side * c + top * s, y = top * c - side * s, position;
    // What is thinner than a point of the screen would flicker.
    float thinnest = far * screen.w / length(vec3(toClip[0][1], toClip[1][1], toClip[2][1])) * 1.6;

    if (lies == Drawn) {
        float width = q.y < 0. ? place.w : way.w;
        position = at + normalize(cross(way.xyz - place.xyz, toEye) + vec3(1e-6, 0, 0)) * q.x * max(width * .5, min(thinnest, width * 2.));
    } else if (lies == Streak) {
        float size = max(place.w, min(thinnest, place.w * 3.));
        vec3 along = normalize(way.xyz + vec3(0, 1e-6, 0));
        position = at + normalize(cross(along, toEye) + vec3(1e-6, 0, 0)) * q.x * size + way.xyz * (q.y * .5 - .5) + along * q.y * size;
    } else {
        position = at + (x * q.x + y * q.y) * place.w;
    }
    uv = vec3(q, lies == Drawn ? 1. : (position.y - way.w) / (place.w * .3 + 1e-4));
    // Walls are drawn a little rougher than they are hit: what lies on them comes nearer along the line of sight.
    if (lies == Flat && shape != Pane) position += normalize(eye.xyz - position) * min(.12, far * .05);
    // Smoke that fills the screen would cost much and show nothing.
    if (shape <= Fire && lies == Facing) cover *= smoothstep(.7, 1.3, far / (place.w + 1e-4));
    else if (shape == Chip || shape == Shard) cover *= smoothstep(.5, .9, far);
    gl_Position = cover > .004 ? toClip * vec4(position, 1) : vec4(0, 0, 2, 1);

    vec3 dark = tint.rgb, light = tint.rgb;
    if (shape <= Cloud || shape == Chip || shape == Shard) {
        dark *= mix(skyLight.rgb * .55 + groundLight.rgb * .6 + sunColor.rgb * .035, vec3(1), nature.w);
        light = dark + tint.rgb * sunColor.rgb * .26;
    } else if (shape == Fire) {
        dark *= vec3(.45, .22, .14);
        light *= 1.5;
    } else if (shape == Mark) {
        dark *= .25;
    } else {
        // The heart of a flame turns yellow, not pink.
        float most = max(light.r, max(light.g, light.b));
        light = (shape == Tongue ? mix(light, sqrt(light * most), .6) : mix(light, vec3(most), .3)) * 1.4;
    }
    float clear = clearness(at);
    vec3 air = airColor(-toEye) * (1. - nature.w);
    dull = vec4(develop(vec4(mix(air, dark, clear), 1)).rgb, cover);
    bright = vec4(develop(vec4(mix(air, light, clear), 1)).rgb, nature.w);
    kind = vec4(shape, fract(nature.y * .618), nature.z, place.w);
    vec3 lit = sun.xyz + vec3(0, .7, 0);
    sunSide = vec2(dot(lit, x), dot(lit, y));
}
#else
in vec3 uv;
flat in vec4 dull, bright, kind;
flat in vec2 sunSide;
out vec4 result;

float ball(vec2 p, inout vec2 slope) {
    float inside = max(1. - dot(p, p), 0.);
    slope += p * inside;
    return inside * inside;
}

// 0 in the middle of a cell, 1 on its walls.
float honeycomb(vec2 p) {
    const vec2 cell = vec2(1, 1.732);
    vec2 a = mod(p, cell) - cell * .5, b = mod(p - cell * .5, cell) - cell * .5, near = abs(dot(a, a) < dot(b, b) ? a : b);
    return max(near.x, dot(near, vec2(.5, .866))) * 2.;
}

// Runs from 0 to 4 once around, without the cost of a true angle.
float around(vec2 p) {
    float t = p.y / (abs(p.x) + abs(p.y) + 1e-5);
    return p.x < 0. ? 2. - t : t < 0. ? 4. + t : t;
}

float ramp(float from, float to, float x) { return clamp((x - from) / (to - from), 0., 1.); }

void main() {
    vec2 p = uv.xy;
    int shape = int(kind.x);
    float r = length(p), a, heat;
    if (shape <= Fire) {
        // Five balls melt into one lumpy one, each with a little sunny side of its own.
        vec2 slope = vec2(0);
        float mass = ball(p * 1.15, slope) + ball((p - vec2(.46, .18)) * 1.9, slope) + ball((p - vec2(-.2, .5)) * 2.2, slope)
            + ball((p - vec2(-.48, -.2)) * 2.1, slope) + ball((p - vec2(.2, -.5)) * 2.3, slope);
        heat = shape == Fire ? ramp(.1, 1., mass - r * .5 - kind.z * .5) : ramp(-.5, .5, dot(slope * .35 + p * .75, sunSide));
        a = shape == Puff ? ramp(0., 1., mass) * dull.a : ramp(0., .25 + .4 * (1. - dull.a), mass - (1. - dull.a) * .5) * min(1., dull.a * 1.8);
    } else {
        if (shape == Glow) {
            a = ramp(1., 0., r);
            heat = a * a * a;
            a *= a;
        } else if (shape == Line) {
            a = ramp(1., .5, abs(p.x));
            heat = ramp(.6, 0., abs(p.x));
        } else if (shape == Tongue) {
            float t = max(p.y * .5 + .5, 0.), width = 2.6 * sqrt(t) * (1. - t);
            a = ramp(0., .25, width - abs(p.x));
            heat = ramp(.2, .8, width - abs(p.x));
        } else if (shape == Chip || shape == Shard) {
            a = shape == Chip ? step(max(abs(p.x), abs(p.y) * 2.), .9) : step(abs(p.x - p.y * .25) * 2.4, .9 - p.y) * step(-.7, p.y + p.x * .4);
            heat = step(0., dot(p, sunSide));
        } else if (shape == Flash) {
            float turn = around(p) * 1.75, ray = 1. - abs(fract(turn) * 2. - 1.);
            float reach = .26 + ray * ray * (.34 + .4 * fract(floor(turn) * .618 + kind.y));
            a = ramp(reach, reach * .75, r);
            heat = ramp(reach * .8, reach * .3, r);
        } else if (shape == Ring) {
            float within = (1. - r) * kind.w, width = min(kind.w * .3, .5 + kind.w * .06);
            heat = ramp(width, width * .15, within);
            a = heat * heat * ramp(0., width * .15, within);
            heat = a * a;
        } else if (shape == Cross) {
            float edge = max(max(abs(p.x), abs(p.y)), min(abs(p.x), abs(p.y)) * 2.8);
            a = ramp(1., .85, edge);
            heat = ramp(.9, .3, edge) * .6;
        } else if (shape == Bubble || shape == Pane) {
            float rim = shape == Pane ? max(abs(p.x), abs(p.y)) : r, rim2 = rim * rim;
            float wall = ramp(.84, .97, honeycomb(p * (shape == Pane ? 3.5 : 3.2 + 1.6 * rim2 * rim2)));
            heat = rim2 * rim2 * rim2 * rim2;
            a = (.06 + wall * (.1 + .6 * rim2) + .7 * heat) * ramp(1., .985, rim);
        } else if (shape == Border) {
            float within = (1. - r) * kind.w, line = min(.1 + kind.w * .025, kind.w * .1);
            heat = ramp(line, line * .7, within) + ramp(line * .5, line * .3, abs(within - line * 2.4)) * step(.45, fract(around(p) * 6.));
            a = (heat + .13 + .35 * ramp(line * 9., 0., within)) * ramp(0., line * .25, within);
            heat *= .5;
        } else if (shape == Swipe) {
            float behind = min(kind.z * 5., 2.1 + kind.z * .4) - (p.y < 0. ? 9. : around(p)), tail = ramp(1.9, 0., behind) * step(0., behind);
            heat = ramp(.979 - .45 * tail * ramp(0., .3, behind), .98, r);
            a = heat * ramp(1., .98, r) * tail * 1.8 * ramp(0., .15, p.y);
            heat *= heat * heat;
        } else {
            float ragged = r + .3 * r * abs(fract(around(p) * 1.75) - .5) + .2 * r * abs(fract(around(p) * .75 + kind.y) - .5);
            heat = ramp(.3, .42, ragged);
            a = mix(1., .55 * ramp(1., .5, ragged), heat);
        }
        a = min(a, 1.) * dull.a;
        heat = min(heat, 1.);
    }
    a *= clamp(uv.z, 0., 1.);
    // What glows is added to what is behind it, the rest covers it.
    result = vec4(mix(dull.rgb, bright.rgb, heat) * a, a * (1. - bright.a));
}
#endif
