using System.Collections.Frozen;

namespace LastCamp.Service.People;

/// <summary>
/// Names are one when they look alike, in whatever alphabet and case they are written: nobody shall pass for another.
/// Many letters look like others only in one case, so each name has two looks, and one that is the same is enough.
/// </summary>
static class Likeness
{
    // Each group begins with the sign that stands for all of it. What is missing here is taken in small letters.
    const string Groups = """
        aАаΑαɑ bВвΒβЬьßƄ cСсϹϲς dԀԁ eЕеΕεҽ gɡɢ hНнΗҺһ jЈјϳͿ kКкΚκĸ lIi1|ıİІіΙιӀӏɪǀ mМмΜϺ nΝηɴ o0ОоΟοσ pРрΡρ qԚԛ rгʀ sЅѕꜱ tТтΤτ uυμµʋ vѴѵν wԜԝωѡ xХхΧχ× yУуΥγҮүʏ zΖζᴢ
        áάΆ èЀѐ éέΈ ëЁё íίΊ ïЇїϊΪ óόΌ úύ ýΎ ăӐӑ äӒӓ öӦӧ çҪҫ æӔӕ əӘә ńή ГΓ пПπΠ лЛΛ фФφΦ 3ЗзӠӡƷʒ 6б '’‘`´ʼ -‐‑‒–—−
        """;

    const char FirstWide = '\uFF01', LastWide = '\uFF5E';

    static readonly FrozenDictionary<char, char> Shapes = Groups.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries)
        .SelectMany(static group => group.Skip(1).Select(sign => (sign, group[0]))).ToFrozenDictionary(static pair => pair.sign, static pair => pair.Item2);

    public static string InCapitals(string name) => AsWritten(name.ToUpperInvariant());

    public static string AsWritten(string name) => string.Concat(name.Select(Shape)).Replace("m", "rn").Replace("w", "vv");

    public static bool Is(string name, string other) => InCapitals(name) == InCapitals(other) || AsWritten(name) == AsWritten(other);

    static char Shape(char sign)
    {
        char plain = sign is >= FirstWide and <= LastWide ? (char)(sign - FirstWide + '!') : sign;
        char small = char.ToLowerInvariant(plain);
        return Shapes.TryGetValue(plain, out char shape) ? shape : Shapes.GetValueOrDefault(small, small);
    }
}
