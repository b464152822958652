namespace LastCamp.ContentBuilder;

/// <summary>What things are made of: how it looks, and what it feels like to those who run or shoot into it.</summary>
readonly record struct Stuff(int Rgb, string Surface, float Vary = 0.04f, float Gloss = 0)
{
    /// <summary>The colour of beams and posts.</summary>
    internal const int Timber = 0x7A5236;

    internal static bool TryGet(string name, out Stuff stuff) => (stuff = Of(name)).Surface.Length > 0;

    /// <summary>The colour of a stone in a layer: some layers are ochre, some grey, and each block differs a little.</summary>
    internal Rgba Bed(Dice dice, int layer)
    {
        float tint = (Dice.Scramble((uint)(layer + 100)) & 255) / 255f;
        Rgba bed = Rgba.Mix(Rgba.Hex(Rgb), Rgba.Hex(dice.Chance(0.5f) ? 0xB08560 : 0x868A8C), (0.3f + tint * 0.4f) * dice.Next());
        return bed.Times(dice.Range(0.87f, 1.08f));
    }

    static Stuff Of(string name) => name switch
    {
        "CutStone" => new(0xA08F7C, HitMatType.Stone, 0.06f),
        "PaleStone" => new(0xB5AB9C, HitMatType.Stone, 0.05f),
        "DarkStone" => new(0x8C7C69, HitMatType.Stone, 0.06f),
        "Rock" => new(0x958672, HitMatType.Stone, 0.05f),
        "DeepRock" => new(0x6F7480, HitMatType.Stone, 0.07f),
        "Plaster" => new(0xF0E2CB, HitMatType.Stone, 0.015f),
        "Brick" => new(0xB5674A, HitMatType.Stone, 0.08f),
        "Concrete" => new(0xA29A8C, HitMatType.Stone, 0.03f),
        "Planks" => new(0xA67B50, HitMatType.Wood, 0.1f),
        "Timber" => new(Timber, HitMatType.Wood, 0.08f),
        "PaleWood" => new(0xB78B5B, HitMatType.Wood, 0.1f),
        "Steel" => new(0x5A656C, HitMatType.Metal, 0.04f, 0.45f),
        "Iron" => new(0x47494E, HitMatType.Metal, 0.05f, 0.35f),
        "Rust" => new(0x98573A, HitMatType.Metal, 0.09f, 0.1f),
        "Yellow" => new(0xE0A33A, HitMatType.Metal, 0.03f, 0.35f),
        "Orange" => new(0xE27142, HitMatType.Metal, 0.03f, 0.3f),
        "Teal" => new(0x4D8F92, HitMatType.Metal, 0.03f, 0.3f),
        "Green" => new(0x5F7F5A, HitMatType.Metal, 0.03f, 0.3f),
        "Red" => new(0xB5432E, HitMatType.Metal, 0.03f, 0.3f),
        "Cream" => new(0xEFE3CA, HitMatType.Metal, 0.03f, 0.25f),
        "Tiles" => new(0xC2573A, HitMatType.Stone, 0.09f),
        "Canvas" => new(0xB7A57C, HitMatType.Sand, 0.04f),
        "Earth" => new(0xA07A50, HitMatType.Sand, 0.05f),
        "Rubber" => new(0x3A3B40, HitMatType.Metal, 0.04f, 0.1f),
        "Glass" => new(0x9FC4CB, HitMatType.Glass, 0.02f, 0.9f),
        _ => default,
    };
}
