/*
 * Returns the constructor's bool from every check, and offers one shared instance for each answer.
 */
namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>A condition whose answer never changes.</summary>
public sealed class StaticCondition(bool shouldSucceed) : AScriptableCondition
{
    public static readonly StaticCondition AlwaysTrue = new(true), AlwaysFalse = new(false);

    public override bool IsConditionTrue() => shouldSucceed;

    /// <summary>
    /// For true this gives IsAlwaysTrueCondition.
    /// </summary>
    public override string ToString() => $"IsAlways{shouldSucceed}Condition";
}
