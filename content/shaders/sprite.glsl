//: shader "Hidden/Sprites"
//: queue 3000
//: blend glow
//: cull off
// Smoke, sparks, flashes, lines and marks: every copy is one square with a shape of its own.
#include "frame"

#ifdef VERTEX
layout(location = 8) in vec4 place;   // w: size
layout(location = 9) in vec4 way;     // sparks: how far they fly in a blink; lines: their end; marks: out of the surface
layout(location = 10) in vec4 tint;
layout(location = 11) in vec4 nature; // shape, turn, age, share of glow
out vec2 uv;
out vec4 color;
flat out vec4 kind;
out vec3 position;

void main() {
    vec2 q = vec2(gl_VertexID == 1 || gl_VertexID == 2 || gl_VertexID == 4, gl_VertexID == 2 || gl_VertexID >= 4) * 2. - 1.;
    if (gl_VertexID == 3) q = vec2(-1);
    if (gl_VertexID == 4) q = vec2(1);
    if (gl_VertexID == 5) q = vec2(-1, 1);
    uv = q;
    color = tint;
    kind = nature;
    int shape = int(nature.x);
    vec3 toEye = normalize(eye.xyz - place.xyz), right = normalize(cross(vec3(0, 1, 0), toEye) + vec3(1e-5, 0, 0)), up = cross(toEye, right);
    if (shape == 5) {
        // A piece of a line between two places, as broad at each end as it should be.
        vec3 along = way.xyz - place.xyz, at = q.y < 0. ? place.xyz : way.xyz;
        position = at + normalize(cross(along, eye.xyz - at) + vec3(1e-6, 0, 0)) * q.x * (q.y < 0. ? place.w : way.w) * .5;
    } else if (shape == 6) {
        vec3 side = normalize(cross(way.xyz, abs(way.y) > .9 ? vec3(1, 0, 0) : vec3(0, 1, 0))), top = cross(side, way.xyz);
        vec2 r = vec2(q.x * cos(nature.y) - q.y * sin(nature.y), q.x * sin(nature.y) + q.y * cos(nature.y));
        position = place.xyz + way.xyz * .012 + (side * r.x + top * r.y) * place.w;
    } else if (dot(way.xyz, way.xyz) > 1e-6) {
        vec3 side = normalize(cross(way.xyz, toEye) + vec3(1e-6, 0, 0));
        position = place.xyz + side * q.x * place.w + way.xyz * (q.y * .5 - .5) + normalize(way.xyz) * q.y * place.w;
    } else {
        float c = cos(nature.y), s = sin(nature.y);
        position = place.xyz + (right * (q.x * c - q.y * s) + up * (q.x * s + q.y * c)) * place.w;
    }
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec2 uv;
in vec4 color;
flat in vec4 kind;
in vec3 position;
out vec4 result;
uniform sampler2D _Noise;

void main() {
    float r = length(uv), a = 1.;
    int shape = int(kind.x);
    vec3 c = color.rgb;
    if (shape == 0) {
        // A puff: ragged at the edge, lit from the sun's side.
        float ragged = texture(_Noise, uv * .11 + kind.yy * .37).g;
        a = smoothstep(1., .25, r + (ragged - .5) * .9);
        c *= mix(.75 + .35 * uv.y * cos(kind.y) + .3 * (ragged - .5), 1., kind.w);
    } else if (shape == 1) {
        a = smoothstep(1., .1, r);
        a *= a;
    } else if (shape == 2) {
        // Flames of a muzzle: a star with uneven rays.
        float angle = atan(uv.y, uv.x), ray = max(.12, .45 + .3 * cos(angle * 5. + kind.y * 7.) + .25 * cos(angle * 3. + kind.y * 13.));
        a = smoothstep(ray, ray * .2, r);
        c = mix(c, vec3(max(c.r, max(c.g, c.b))), smoothstep(.35, 0., r) * .6);
    } else if (shape == 3) {
        a = smoothstep(.12, 0., abs(r - .86)) + .12 * smoothstep(.9, .4, r);
    } else if (shape == 4) {
        a = step(max(abs(uv.x), abs(uv.y) * 1.6), .8);
    } else if (shape == 5) {
        a = smoothstep(1., .55, abs(uv.x));
    } else if (shape == 6) {
        float ragged = texture(_Noise, uv * .2 + kind.yy * .37).g;
        a = smoothstep(.9, .55, r + (ragged - .5) * .8);
        c *= smoothstep(.1, .5, r) * .6 + .4;
    }
    a *= color.a;
    if (a < .004) discard;
    float clear = clearness(position);
    c = mix(airColor(normalize(position - eye.xyz)) * (1. - kind.w), c, clear);
    vec4 seen = develop(vec4(c, a));
    // What glows is added to what is behind it, the rest covers it.
    result = vec4(seen.rgb * a, a * (1. - kind.w));
}
#endif
