using System.Collections;
using System.Collections.Frozen;
using System.Reflection;
using System.Text;

namespace LastCamp.Game.FrameSync;

// What belongs to the rules, and what is made here.
partial class InnerState
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The folders of the rules.</summary>
    static readonly FrozenSet<string> Rules = new[]
        { typeof(Player), typeof(Gun), typeof(ActionBase), typeof(Run), typeof(Buff), typeof(AirShip), typeof(BattleRound), typeof(SyncLink) }
        .Select(static type => type.Namespace!).ToFrozenSet();

    /// <summary>Classes of the rules' folders that are only seen or heard, or that belong to one program.</summary>
    static readonly FrozenSet<Type> LeftClasses = new[]
    {
        typeof(ViewObj), typeof(ShownPlace), typeof(EffectBase), typeof(SignPart), typeof(CmdPart), typeof(NetSyncPart), typeof(LinkJudgePart),
    }.ToFrozenSet();

    /// <summary>The same for single fields.</summary>
    internal static readonly FrozenSet<string> LeftFields = OfClasses(
        "ObjBase initViewFin endAnim mShaderIsNoLOD showWhenLoaded Alpha matBlock namedAfter _name spareMove spareAni ChkCameraSetRanderVisibe",
        "AniPart ctrl animatorCtrl",
        "Character HasShownHurtBoxes bodyForwardAngle outlineCamp outlineCameraCamp hitColorT shockId isHalfVisible dissolveAmount spareUp spareAdd",
        "Player bodyName currentAnimPath parts chosen",
        "Nearby found finds",
        "CameraCtrl before after targetAlpha colorAdjustments defaultNearClipPlane defaultFarClipPlane defaultFOV targetFOV nearClipPlane farClipPlane",
        "Gun audioPlaying audioIsMine currentAnim m_AimGunFirePos ShownAhead toldAt",
        "BattleLogicBase SceneBeginSeedIndex cameraFocusPlayer previewStarted flight",
        "CharData isMyPlayer ctrlType culled isToFarNoSync tweenJoyAngle PullsTrigger charGameObj",
        "Linker_Pos_Offset onlyShown",
        "SlotSystem stripped",
        "PlayerBattleInfo BattleKey StartGameTime",
        "BattleData BattleStartTime BattleLogicStartTime StartTimeQuantum BattleLogicFinishedTime BattleStopTime",
        // What bots think of, which only the battle server knows
        "CameraCtrl autoAngleH autoAngleV cameraFocusType smoothCameraFocus onceFocus",
        "Character tarList findendPoint findPathDirPos fullPathFind findPathAddEndPoint wantsDash",
        "CharData noAIBattleTime lastAISeekPlayerFrame cannotFindItemTime AIfindItemID AI_SearchedPointInsIdDic currentItemPointID currentPatrolPos PatrolDirBycamp",
        "CharData isfindingPath lastPos_Server aIState",
        "ObjData AFC_Pos");

    static readonly FrozenSet<Type> Collections = new[]
        { typeof(List<>), typeof(HashSet<>), typeof(Queue<>), typeof(Dictionary<,>), typeof(OrderedDictionary<,>) }.ToFrozenSet();

    /// <summary>Components are kept only when they belong to the rules.</summary>
    static readonly FrozenSet<Type> KeptComponents = new[]
    {
        typeof(CharData), typeof(CameraCtrl), typeof(WeaponSystem), typeof(ObjData), typeof(ItemData), typeof(BuildingData), typeof(ShieldData), typeof(CharacterController),
    }.ToFrozenSet();

    /// <summary>Collections come first: another field may hold one of what they hold.</summary>
    FieldInfo[] FieldsOf(Type type)
    {
        if (fields.TryGetValue(type, out FieldInfo[]? known))
            return known;
        var all = new List<FieldInfo>();
        for (Type? at = type; at is not null && at != typeof(PoolObj) && (at == type || at.Assembly == typeof(InnerState).Assembly); at = at.BaseType)
            all.AddRange(at.GetFields(Own).Where(IsKept).OrderBy(static f => ElementsOf(f.FieldType) is null).ThenBy(static f => f.Name, StringComparer.Ordinal));
        return fields[type] = [.. all];
    }

    static bool IsKept(FieldInfo field)
    {
        Type type = field.FieldType, owner = field.DeclaringType!;
        // What an action does when its motion ends.
        if (owner == typeof(AniPart) && type == typeof(Action))
            return true;
        if (LeftFields.Contains($"{owner.Name}.{PlainName(field)}") || LeftClasses.Contains(type) || typeof(Delegate).IsAssignableFrom(type) || type == typeof(Hit[])
            || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PoolRef<>)))
            return false;
        if (typeof(EngineObject).IsAssignableFrom(type))
            return type == typeof(Node) || KeptComponents.Contains(type);
        // What a class never changes is the same there.
        return !field.IsInitOnly || owner.IsValueType || !(type.IsValueType || type == typeof(string));
    }

    static FrozenSet<string> OfClasses(params string[] classes) =>
        classes.Select(static line => line.Split(' ')).SelectMany(static names => names.Skip(1).Select(name => $"{names[0]}.{name}")).ToFrozenSet();

    /// <summary>A property's field is named after it.</summary>
    internal static string PlainName(FieldInfo field) => field.Name[0] == '<' ? field.Name[1..field.Name.IndexOf('>')] : field.Name;

    static bool IsKept(Type type) =>
        KeptComponents.Contains(type)
        || (Rules.Contains(type.Namespace ?? "") && !typeof(EngineObject).IsAssignableFrom(type) && !LeftClasses.Any(left => left.IsAssignableFrom(type)));

    /// <summary>What a collection holds: one kind of element, or keys and values; null for anything else.</summary>
    static Type[]? ElementsOf(Type type)
    {
        if (type.IsArray)
            return [type.GetElementType()!];
        if (!type.IsGenericType)
            return null;
        return Collections.Contains(type.GetGenericTypeDefinition()) ? type.GetGenericArguments() : null;
    }

    static DictionaryEntry Pair(object pair) =>
        new(pair.GetType().GetProperty("Key")!.GetValue(pair)!, pair.GetType().GetProperty("Value")!.GetValue(pair));

    /// <summary>Collections and plain records can be made here. What comes out of a pool is made where the battle makes it.</summary>
    static object? Make(Type type) =>
        !typeof(PoolObj).IsAssignableFrom(type) && !typeof(EngineObject).IsAssignableFrom(type) && !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is not null
            ? Activator.CreateInstance(type) : null;

    static object? KeyOf(object row) => row.GetType().GetProperties()[0].GetValue(row);

    static object? RowOf(Type type, long key)
    {
        IDataTable? table = ExcelData.Find(type.Name[..^"Item".Length]);
        return table is null ? null : table.GetType().GetMethod("Find")!.Invoke(table, [FromBits(key, table.GetType().GetGenericArguments()[0])]);
    }

    /// <summary>Worked out once a program, when a battle is first taken over: it looks at every class of the rules.</summary>
    static class Layout
    {
        /// <summary>Stands for the rules' classes with all their fields that travel. Only programs that have the same understand each other.</summary>
        internal static readonly int Number = Read();

        static int Read()
        {
            var all = new StringBuilder();
            foreach (Type type in typeof(InnerState).Assembly.GetTypes().Where(static t => Rules.Contains(t.Namespace ?? "") && !t.Name.StartsWith('<')).OrderBy(static t => t.FullName, StringComparer.Ordinal))
            {
                all.Append(type.FullName);
                foreach (FieldInfo field in type.GetFields(Own).Where(IsKept).OrderBy(static f => f.Name, StringComparer.Ordinal))
                    all.Append(' ').Append(field.Name).Append(field.FieldType);
            }
            return TextId.Of(all.ToString());
        }
    }

    static int NumberOf(Type type) => TextId.Of(type.FullName!);

    /// <summary>What stands somewhere by itself, and is not held.</summary>
    static Node? NodeOf(object thing) => thing switch
    {
        ObjBase { nodeTrans: { } node } => node,
        IUpdate and Component part => part.Node,
        CameraCtrl eye => eye.Node,
        _ => null,
    };
}
