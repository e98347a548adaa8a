using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>A yes-or-no question about the game's state. It can be watched like any other value.</summary>
public interface IConditionCheck : IValue<bool>
{
    bool IsConditionTrue();

    /// <summary>Listeners are ignored unless the answer can change.</summary>
    bool CanConditionChange();

    /// <summary>Calls whenever the answer may have changed, but not at once. Adding twice counts once.</summary>
    void AddConditionUpdatedListener(Action<bool> callback);

    void RemoveConditionUpdatedListener(Action<bool> callback);
}
