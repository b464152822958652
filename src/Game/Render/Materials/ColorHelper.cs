namespace LastCamp.Game.Render;

/// <summary>Colours of effects.</summary>
[AutoRegistLua]
public static class ColorHelper
{
    // The rims of boxes by the best thing in them
    public static Color DeadBoxWhiteColor => new(1.498f, 1.498f, 1.498f);
    public static Color DeadBoxGreenColor => new(0, 47.9373f, 1.7569f);
    public static Color DeadBoxBlueColor => new(0, 19.4342f, 63.9989f);
    public static Color DeadBoxPurpleColor => new(16.0835f, 0, 63.9989f);
    public static Color DeadBoxOrangeColor => new(63.9989f, 15.7484f, 0);

    // Rims of people that nothing can hurt, and of frozen ones
    public static Color beGodColor => new(22.3635f, 5.5031f, 0);
    public static Color freezeColor => new(0.0831f, 1.1216f, 2.6446f);

    /// <summary>Round the numbers that tell of damage.</summary>
    public static Color Damage_Font_RED => new(1, 0, 0, 0.7f);

    // For scripts and maps: ice, hits and shadows
    public static Color IceMainColor => new(0.35f, 0.72f, 0.95f);
    public static Color IceEdgeColor => new(0.7f, 1.3f, 1.6f);
    public static Color HitYellowEdgeColor => new(2, 1.5f, 0.3f);
    public static Color HitWhiteEdgeColor => new(1.8f, 1.8f, 1.8f);
    public static Color HitRedEdgeColor => new(2, 0.25f, 0.15f);
    public static Color DefaultShadowColor => new(0, 0, 0, 0.35f);
    public static Color DefaultWhiteColor => new(1, 1, 1);
    public static Color HitRedColor => new(1, 0.22f, 0.15f);
    public static Color HitWhiteColor => new(1, 1, 1);
    public static Color CKWhiteColor => new(0.95f, 0.95f, 0.95f);

    // Names and teams
    public static Color TeamPlayerGreenColor => new(0.3f, 0.9f, 0.4f);
    public static Color PvpPlayerNameRedColor => new(1, 0.35f, 0.28f);
    public static Color PvpPlayerNameRedColor_shadow => new(0.3f, 0.03f, 0.02f);
    public static Color PvpPlayerNameBlueColor => new(0.36f, 0.7f, 1);
    public static Color PvpPlayerNameBlueColor_shadow => new(0.03f, 0.12f, 0.28f);
    public static Color PvpPlayerNameGreenColor => new(0.4f, 0.92f, 0.48f);
    public static Color PvpPlayerNameGreenColor_shadow => new(0.03f, 0.22f, 0.06f);
    public static Color Blue_TeamColor => new(0.2f, 0.55f, 1);
    public static Color Red_TeamColor => new(1, 0.25f, 0.18f);

    // Rims
    public static Color superArmorYellowColor => new(2.4f, 1.7f, 0.2f);
    public static Color bossRedColor => new(2.2f, 0.15f, 0.1f);
    public static Color teamGreenColor => new(0.25f, 1.1f, 0.35f);
    public static Color meBlueColor => new(0.25f, 0.65f, 1.2f);
    public static Color mainColor => new(1, 1, 1);
    public static Color specularColor => new(0.5f, 0.5f, 0.5f);

    // Numbers and words over a head
    public static Color Font_Swoon_Color => new(0.85f, 0.75f, 1);
    public static Color Font_Crit_Color => new(1, 0.62f, 0.12f);
    public static Color Font_Dead_Color => new(1, 0.18f, 0.14f);
    public static Color Font_DeadOutline_Color => new(0.2f, 0, 0);
    public static Color Font_Fire_Color => new(1, 0.45f, 0.1f);
    public static Color Font_Ground_Color => new(0.8f, 0.62f, 0.36f);
    public static Color Font_Miss_Color => new(0.75f, 0.75f, 0.75f);
    public static Color Font_Oil_Color => new(0.45f, 0.38f, 0.28f);
    public static Color Font_Ice_Color => new(0.55f, 0.88f, 1);
    public static Color Font_Poison_Color => new(0.62f, 0.9f, 0.25f);
    public static Color Font_My_Damage_Color => new(1, 1, 1);
    public static Color Font_Other_Damage_Color => new(0.8f, 0.8f, 0.8f);
    public static Color Font_Other_Damage_Crit_Color => new(0.95f, 0.72f, 0.4f);
    public static Color Font_HP_Color => new(0.35f, 0.95f, 0.42f);
    public static Color Font_Harvert_Mine_Color => new(0.95f, 0.85f, 0.45f);
    public static Color Font_ActionForce_Color => new(1, 0.8f, 0.3f);

    // Doubles, outlines, and items by their quality
    public static Color BlueClone => new(0.3f, 0.6f, 1, 0.6f);
    public static Color RedClone => new(1, 0.3f, 0.25f, 0.6f);
    public static Color EnemyOutlineColor => new(1.5f, 0.16f, 0.08f);
    public static Color TeamOutlineColor => new(0.2f, 1.2f, 1.4f);
    public static Color ItemWhiteColor => new(1, 1, 0.95f);
    public static Color ItemGreenColor => new(0.25f, 1.1f, 0.3f);
    public static Color ItemBlueColor => new(0.15f, 0.55f, 1.6f);
    public static Color ItemPurpleColor => new(0.9f, 0.25f, 1.6f);
    public static Color ItemOrangeColor => new(1.9f, 0.75f, 0.12f);

    /// <summary>A colour of bytes, brightened.</summary>
    public static Color GetHDRColor(int r, int g, int b, int a, float intensity)
    {
        float factor = MathF.Pow(2, intensity) / 255;
        return new Color(r * factor, g * factor, b * factor, a / 255f);
    }

    /// <summary>A colour of shares, brightened by the factor itself.</summary>
    public static Color GetHDRColor(float r, float g, float b, float a, float factor) => new(r * factor, g * factor, b * factor, a);

    public static Color GetHDRColor(Color color, float intensity)
    {
        float factor = MathF.Pow(2, intensity);
        return new Color(color.R * factor, color.G * factor, color.B * factor, color.A);
    }
}
