// The ground in its light.
vec4 soil(vec3 p, vec3 facet) {
    vec4 bent = texture(_NormalMap, (p.xz - ground.xy) * ground.z);
    vec3 n = vec3(bent.x * 2. - 1., 0, bent.y * 2. - 1.);
    n.y = sqrt(max(1. - dot(n, n), .01));
    // Steep ground shows its facets.
    facet = normalize(facet * sign(facet.y));
    n = normalize(mix(n, facet, smoothstep(.12, .28, 1. - n.y) * .6));
    float gloss, grassy;
    vec3 c = groundColor(p, n, true, gloss, grassy);
    vec2 at = p.xz * noiseClose;
    float h = texture(_Noise, at).g, hx = texture(_Noise, at + vec2(.008, 0)).g, hz = texture(_Noise, at + vec2(0, .008)).g;
    n = normalize(n - vec3(hx - h, 0, hz - h) * .9);
    return shade(c, n, p, grassy * .25, gloss, 0.);
}
