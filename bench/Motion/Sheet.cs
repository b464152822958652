namespace LastCamp.Bench;

/// <summary>Pictures of one size beside and below each other, kept as one.</summary>
sealed class Sheet(int width, int height, int columns, int rows)
{
    readonly Rgba[] points = new Rgba[width * columns * height * rows];

    internal void Put(int column, int row, Texture picture)
    {
        // Points are kept from the bottom up.
        int bottom = (rows - 1 - row) * height;
        for (int y = 0; y < height; y++)
            picture.Pixels.AsSpan(y * width, width).CopyTo(points.AsSpan(((bottom + y) * columns + column) * width));
    }

    internal void Save(string file) => File.WriteAllBytes(file, Texture.Of(width * columns, height * rows, points).Png());
}
