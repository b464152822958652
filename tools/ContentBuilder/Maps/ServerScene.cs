namespace LastCamp.ContentBuilder;

/// <summary>Takes away what only people see, so that a battle server carries no more than it needs. Names stay, since they number the nodes.</summary>
static class ServerScene
{
    internal static MapNode? Without(MapNode node)
    {
        MapNode bare = node.With(node.Components.Where(c => !IsShow(c["type"]?.Text ?? "")), node.Children.Select(Without).OfType<MapNode>());
        // Others point at empty nodes by "#name": ends of lifts, points of camera paths.
        bool isPlain = node.Components.Count == 0 && node.Children.Count == 0 && node.Template is null;
        return bare.Components.Count > 0 || bare.Children.Count > 0 || bare.Tag.Length > 0 || isPlain ? bare : null;
    }

    static bool IsShow(string type) =>
        type is nameof(LodGroup) or nameof(Occluders) or nameof(InstancedPropSet) or nameof(Light) or nameof(Volume) or nameof(Particles) or nameof(Camera) or nameof(TextDisplay) or nameof(ItemDisplay) or "WorldLabel"
            or nameof(Emitter) || (ComponentTypes.TryGet(type, out Type? found) && found.IsAssignableTo(typeof(Renderer)));
}
