// The ground in its light.

// Pebbles trodden into bare ground: at most one in each cell, each a little dome.
void scatter(vec2 p, float share, inout vec3 color, inout vec3 n) {
    vec2 cell = floor(p);
    float chance = hash(cell), size = .10 + .17 * fract(chance * 91.);
    vec2 way = (p - cell - .3 - .4 * fract(chance * vec2(37., 53.))) * (.8 + .5 * fract(chance * vec2(71., 19.))) / size;
    float there = step(chance, share), edge = max(abs(way.x), abs(way.y)) * .5 + (abs(way.x) + abs(way.y)) * .35;
    float stone = smoothstep(1., .85, edge) * there;
    color *= 1. - .30 * there * smoothstep(1.15, .7, length(way + sunward() * .55));
    color = mix(color, color * vec3(1., 1.03, 1.15) * (.6 + .75 * fract(chance * 131.)), stone);
    n.xz += way * stone * .7;
}

vec4 soil(vec3 p, vec3 facet) {
    vec3 n = groundNormal(p.xz);
    float steep = steepness(n) * smoothstep(320., 120., distance(p, eye.xyz));
    // Steep ground shows its facets.
    facet = normalize(facet * sign(facet.y));
    n = normalize(mix(n, facet, smoothstep(.12, .28, 1. - n.y) * .6));
    float gloss, grassy;
    vec3 c = groundColor(p, n, true, gloss, grassy);
    // Far grass is dark between its blades, as near grass is.
    c *= 1. - .34 * grassy * smoothstep(25., 190., distance(p, eye.xyz));
    // Read sharper than usual, or it smears at the flat angles from which ground is mostly seen.
    vec4 bumps = texture(_Noise, p.xz * noiseClose * 1.3, -1.) - .5, grit = texture(_Noise, p.xz * .31, -1.5) - .5;
    float level = smoothstep(.8, .95, n.y), near = smoothstep(26., 10., distance(p, eye.xyz)) * level * (1. - grassy) * step(gloss, 0.);
    c *= 1. + (grit.g * .16 + grit.b * .16) * level;
    n.xz += (bumps.rg * .16 + grit.rg * .10) * level;
    if (steep > 0.) split(p, vec3(bumps.rg, grit.g), steep, c, n);
    if (near > 0.) scatter(p.xz * 5.5, near * clamp(bumps.a * 1.1 + .12, .02, .5), c, n);
    return shade(c, normalize(n), p, grassy * .25, gloss, 0.);
}
