namespace LastCamp.Game.Script;

public static partial class GameLuaManager
{
    const float WidestOutline = 6;
    const string PictureFolder = "角色截图";

    public static V3 ScreenPointToWorldPointInRectangle(UIRect rect, PointerEvent e) => rect.ToPlane(e.Position, e.Camera, out V3 world) ? world : default;

    public static void AddScrollViewOnValueChangeListener(ScrollView view, LuaFunction heard) => view.Changed.Add(heard.Send);

    public static void SetLineRenderPos(Node node, int index, V3 position) => node.GetBelow<LineRenderer>()?.Points[index] = position;

    public static void SetLineRenderPosList(Node node, V3[] positions)
    {
        if (node.GetBelow<LineRenderer>() is { } line)
            (line.Points, line.Count) = (positions, positions.Length);
    }

    public static void SetImageGray(Node node, bool gray) => node.GetBelow<UIEffect>()?.Gray = gray;

    public static void SetTextGradient(Node? node, Color bottom, Color top)
    {
        if (!node)
            return;
        UIGradient gradient = node.AddMissingComponent<UIGradient>();
        (gradient.Bottom, gradient.Top) = (bottom, top);
        gradient.Changed();
    }

    public static void SetTextOutline(Node? node, Color color, float width)
    {
        if (!node)
            return;
        if (node.Get<UIOutline>() is not { } outline)
        {
            DebugLog.LogError("The text has no outline");
            return;
        }
        (outline.Color, outline.Width) = (color, Math.Clamp(width, 0, WidestOutline));
        outline.Changed();
    }

    /// <summary>Stores a camera's picture in a folder on the desktop, and shows that folder.</summary>
    public static void SaveTexture(RenderTexture picture, string imageName)
    {
        try
        {
            if (!Paths.IsBareName(imageName))
                throw new IOException($"'{imageName}' is no plain name of a file");
            string desktop = Environment.GetFolderPath(Environment.SpecialFolder.Desktop, Environment.SpecialFolderOption.DoNotVerify);
            string folder = Directory.CreateDirectory(Path.Combine(desktop, PictureFolder)).FullName, file = Path.Combine(folder, imageName + ".png");
            File.WriteAllBytes(file, picture.Png());
            DebugLog.Log("Saved:", file);
            Engine.App.OpenFolder(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            DebugLog.LogError("The picture can't be saved:", e.Message);
        }
    }
}
