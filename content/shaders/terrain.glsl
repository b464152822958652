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
#include "soil"
in vec3 position;
out vec4 result;
uniform sampler2D _GroundMap;

void main() {
#if TIER == 0
    // The whole map's ground lies ready in the evening light; only the shadows of things and the air are added.
    vec4 lit = texture(_GroundMap, (position.xz - ground.xy) * ground.z);
    if (lit.a < .3) discard;
    vec3 c = lit.rgb * lit.rgb * 4. * (.84 + .32 * texture(_Noise, position.xz * noiseClose).g);
    c *= mix(vec3(.34, .42, .56), vec3(1), mix(1., thingShadow(position, vec3(0, 1, 0)), (lit.a - .4) / .6)) + lampLight(position, vec3(0, 1, 0)) * .6;
    result = develop(vec4(mix(airColor(normalize(position - eye.xyz)), c, clearness(position)), 0));
#else
    if (texture(_NormalMap, (position.xz - ground.xy) * ground.z).a < .5) discard;
    result = soil(position, cross(dFdx(position), dFdy(position)));
#endif
}
#endif
