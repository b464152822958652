/*
 * Classifies items and attachments by arithmetic on the id, by two fixed tables or by a row of
 * ExcelData.SlotProperties, and holds no state; an attachment without a row or table entry gets
 * Null, 0 or a default path.
 */
namespace LastCamp.Game.Combat;

/// <summary>What the id of an attachment tells about it.</summary>
[AutoRegistLua]
public static class SlotHelper
{
    const int FirstScope = 205030001;

    static ReadOnlySpan<byte> ScopeClasses => [1, 2, 3, 5, 1, 1, 2, 4, 5, 6, 6, 6, 7, 8];

    static ReadOnlySpan<int> Silencers => [205010003, 205010005, 205010009];

    /// <summary>
    /// Integer division cuts off the last four digits, so 205010003 gives 20501; the cast does not
    /// check that the enum has such a value.
    /// </summary>
    public static GameEnum.ItemType GetItemType(int id) => (GameEnum.ItemType)(id / 10000);

    /// <summary>The family of weapons that any item id belongs to.</summary>
    public static int GetWeaponType(int id) => id / 100000;

    /// <summary>
    /// The distance from FirstScope is the index into ScopeClasses: 205030003 gives index 2 and
    /// class 3. Ids before the first or after the fourteenth entry give Null, so the table must
    /// stay in id order.
    /// </summary>
    public static GameEnum.GunSlotType GetSlotUniqueType(int slotId) =>
        slotId - FirstScope is >= 0 and var at && at < ScopeClasses.Length ? (GameEnum.GunSlotType)ScopeClasses[at] : GameEnum.GunSlotType.Null;

    /// <summary>The model of an attachment, which also names its pool.</summary>
    public static string GetSlotItemPath(int slotId) =>
        ExcelData.SlotProperties.Find(slotId) is { ModelUrl.Length: > 0 } row ? row.ModelUrl : DefaultPath(slotId);

    public static GameEnum.ItemType GetSlotItemType(int slotId) =>
        (GameEnum.ItemType)(ExcelData.SlotProperties.Find(slotId)?.SlotType ?? 0);

    public static GameEnum.ItemType GetSlotItemType(string path)
    {
        foreach (GameEnum.ItemType type in (ReadOnlySpan<GameEnum.ItemType>)[GameEnum.ItemType.Muzzle, GameEnum.ItemType.Scope,
            GameEnum.ItemType.Stock, GameEnum.ItemType.Underbarrel, GameEnum.ItemType.Magazine, GameEnum.ItemType.Reargrip])
        {
            // The first name found wins, so the order of the list decides for a path that contains
            // two of them; case matters.
            if (path.Contains(type.ToString(), StringComparison.Ordinal))
                return type;
        }
        return GameEnum.ItemType.Null;
    }

    public static bool BelongToSliencers(int slotId) => Silencers.Contains(slotId);

    internal static string DefaultPath(int slotId) => "slot_" + slotId;
}
