/*
 * Connects widgets to the callbacks of scripts and sets or reads a few of their properties. The
 * listener methods add a callback to an event of the widget, and those with removeOther can clear
 * that event first. Callbacks are either delegates, added as they are, or a LuaFunction, wrapped
 * in a lambda that sends it the text.
 */
namespace LastCamp.Game.Core;

public static partial class Utils
{
    public static void BtnAddlistener(Button button, Action callback, bool removeOther)
    {
        // Clearing has to come before adding, or the new callback would be removed with the old
        // ones.
        if (removeOther)
            button.Clicked.Clear();
        button.Clicked.Add(callback);
    }

    public static void ToggleAddlistener(Toggle toggle, Action<bool> callback, bool removeOther)
    {
        if (removeOther)
            toggle.Changed.Clear();
        toggle.Changed.Add(callback);
    }

    /// <summary>
    /// The function may be null: the listener added then does nothing, and with removeOther set the
    /// earlier ones are still cleared. So a call with null and true silences the field.
    /// </summary>
    public static void InputFieldAddlistener(InputField field, LuaFunction? function, bool removeOther)
    {
        if (removeOther)
            field.Done.Clear();
        field.Done.Add(text => function?.Send(text));
    }

    /// <summary>Calls back with each line that is ended by Enter; the field stays open for the next.</summary>
    public static void InputFieldOnEnter(InputField field, LuaFunction function) => field.Entered.Add(line => function.Send(line));

    /// <summary>
    /// Slider, scroll view and dropdown have no removeOther here; what was added before stays.
    /// </summary>
    public static void SliderAddlistener(Slider slider, Action<float> callback) => slider.Changed.Add(callback);
    public static void ScrollRectAddlistener(ScrollView view, Action<V2> callback) => view.Changed.Add(callback);
    public static void DropDownAddListener(Dropdown dropdown, Action<int> callback) => dropdown.Changed.Add(callback);
    /// <summary>
    /// SetOptions is given the whole list, so one more option means a new list of the present ones
    /// with the text at its end.
    /// </summary>
    public static void AddOptions(Dropdown dropdown, string text) => dropdown.SetOptions([.. dropdown.Options, text]);
    public static void ClearOptions(Dropdown dropdown) => dropdown.SetOptions([]);
    public static void RebuildLayout(UIRect rect) => UI.Rebuild(rect);
    public static V2 GetGridLayoutGroupCellSize(GridLayout grid) => grid.Cell;

    /// <summary>Left, right, top, bottom.</summary>
    public static V4 GetGridLayoutGroupPadding(GridLayout grid) => new(grid.Padding.X, grid.Padding.Z, grid.Padding.W, grid.Padding.Y);

    public static void ChangeRawImageTexture(RawImage image, Texture? texture) => image.Picture = texture;

    /// <summary>Does nothing: a camera's picture is read where it is, without being made the active one.</summary>
    public static void ChangeRenderTextureActive(RenderTexture? picture) { }

    /// <summary>Keeps what a camera's picture shows now.</summary>
    public static Texture CreateTextureForRenderTex(RenderTexture picture) => picture.Copy();

    /// <summary>
    /// The first argument has no effect; the result comes from the picture alone.
    /// </summary>
    public static Texture RenderTextureForRenderTex(Texture? ignored, RenderTexture picture) => picture.Copy();
    public static void AddDrapEevent(Node node, LuaFunction? function) { }
}
