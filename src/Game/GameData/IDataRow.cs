namespace LastCamp.Game.GameData;

/// <summary>A row of a data table: it takes its columns, in their order, from whatever holds them.</summary>
public interface IDataRow
{
    internal void Read(FieldSource source);
}
