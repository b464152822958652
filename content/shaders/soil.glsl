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

// Bare rock breaks along its layers into blocks. Each has a tone and a lie of its own, so that they show in the shade, too.
void split(vec3 p, vec3 unrest, float steep, inout vec3 color, inout vec3 n) {
    float along = abs(n.x) > abs(n.z) ? p.z : p.x, bend = .9 * sin(along * .061 + p.y * .11) + unrest.r * .8;
    float layer = p.y * .55 + bend, chance = hash(vec2(floor(layer), 3.)), high = fract(layer);
    float across = along * (.13 + .22 * chance) + chance * 7. + (high - .5) * (chance - .4) + unrest.g * .5;
    float own = hash(floor(vec2(across, layer))), wide = fract(across);
    float joint = max(smoothstep(.07, .01, min(high, 1. - high)), .6 * smoothstep(.03, .005, min(wide, 1. - wide)));
    vec3 stone = mix(color, own < .6 ? hex(0xB08560) : hex(0x868A8C), .5 * fract(own * 57.));
    color = mix(color, stone * (.74 + .44 * fract(own * 91.) + unrest.b * .4) * (1. - .35 * joint), steep);
    n += (vec3(fract(own * 37.), own, fract(own * 71.)) - .5) * steep;
}

vec4 soil(vec3 p, vec3 facet) {
    vec3 n = groundNormal(p.xz);
    float steep = smoothstep(.82, .75, n.y) * smoothstep(320., 120., distance(p, eye.xyz));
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
