using System.Collections.Frozen;

namespace LastCamp.Service.People;

/// <summary>Names are one when they look alike, in whatever alphabet and case they are written: nobody shall pass for another.</summary>
static class Likeness
{
    // Letters count as alike when their capitals are: В and B, but not в and b.
    const string
        Cyrillic = "авсеёһніїјкморѕтухү", LikeCyrillic = "abceëhhiïjkmopstyxy",
        Greek = "αβγεζηικμνορτυχ", LikeGreek = "abyezhikmnoptyx";

    static readonly FrozenDictionary<char, char> Latin = (Cyrillic + Greek).Zip(LikeCyrillic + LikeGreek).ToFrozenDictionary(static pair => pair.First, static pair => pair.Second);

    public static string Of(string name) => string.Concat(name.ToLowerInvariant().Select(static letter => Latin.GetValueOrDefault(letter, letter)));
}
