//: shader "Project/Ground"
// Square pieces of ground, each made of one grid; where a finer piece meets a coarser one its corners glide together.
#include "frame"
#include "ground"

#ifdef VERTEX
layout(location = 8) in vec4 piece;   // corner x and z, size, side of the grid
layout(location = 9) in vec4 gliding; // distances between which corners glide, a step of the grid
out vec3 position;

float heightAt(vec2 p) {
    vec2 uv = ((p - ground.xy) / groundSize.z + .5) / (1. / groundSize.y + 1.);
    return textureLod(_HeightMap, uv, 0.).r * groundSize.x + ground.w;
}

void main() {
    int side = int(piece.w) + 1;
    vec2 grid = vec2(gl_VertexID % side, gl_VertexID / side);
    vec2 p = piece.xy + grid / piece.w * piece.z;
    float far = distance(vec3(p.x, heightAt(p), p.y), eye.xyz);
    float glide = clamp((far - gliding.x) / (gliding.y - gliding.x), 0., 1.);
    p -= fract(grid * .5) * 2. * gliding.z * glide;
    position = vec3(p.x, heightAt(p), p.y);
    gl_Position = toClip * vec4(position, 1);
}
#else
#include "light"
in vec3 position;
out vec4 result;

void main() {
    vec4 bent = texture(_NormalMap, (position.xz - ground.xy) * ground.z);
    if (bent.a < .5) discard;
    vec3 n = vec3(bent.x * 2. - 1., 0, bent.y * 2. - 1.);
    n.y = sqrt(max(1. - dot(n, n), .01));
#if TIER > 0
    // Steep ground shows its facets.
    vec3 facet = normalize(cross(dFdx(position), dFdy(position)));
    facet *= sign(facet.y);
    n = normalize(mix(n, facet, smoothstep(.12, .28, 1. - n.y) * .6));
#endif
    float gloss, grassy;
    vec3 c = groundColor(position, n, true, gloss, grassy);
#if TIER > 0
    vec2 at = position.xz * noiseClose;
    float h = texture(_Noise, at).g, hx = texture(_Noise, at + vec2(.008, 0)).g, hz = texture(_Noise, at + vec2(0, .008)).g;
    n = normalize(n - vec3(hx - h, 0, hz - h) * .9);
#endif
    result = shade(c, n, position, grassy * .25, gloss, 0.);
}
#endif
