/*
 * Tells what kind of value a node was made as; IsNull and Serialize go by it.
 */
namespace LastCamp.Game.Core;

/// <summary>What a <see cref="JsonNode"/> is.</summary>
public enum JsonValueType
{
    JsonValueType_Null,
    JsonValueType_String,
    JsonValueType_Int,
    JsonValueType_Float,
    JsonValueType_Double,
    JsonValueType_Bool,
    JsonValueType_Object,
    JsonValueType_Array,
}
