using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.World.Input;

/// <summary>An input map whose actions all rest while a dialog is open, such as that of a minigame.</summary>
/// <example><c>game.Add(new BlockedByDialogs(map));</c></example>
public sealed record BlockedByDialogs(InputMap Map);

/// <summary>The input maps that features have declared as <see cref="BlockedByDialogs"/>.</summary>
sealed record MapsBlockedByDialogs(IEnumerable<BlockedByDialogs> All);

/// <summary>The island doesn't react to the player while a dialog is open.</summary>
sealed class DisableInputWhenDialogOpenSystem : GameSystem
{
    static readonly InputAction[] Actions =
    [
        IslandInput.MoveCamera, IslandInput.MoveCameraByTouch, IslandInput.PinchZooming,
        IslandInput.BuildingLongTap, IslandInput.SelectGridObject, IslandInput.Scroll,
    ];

    IDisposable? subscription;

    protected override void OnCreated() => subscription = ConditionList.Any(
        new IsUiOfCategoryOpenCondition(Stage),
        new IsUiOfCategoryOpenCondition(Stage, UiStackingCategory.Connection)).Watch(SetBlocked);

    protected override void OnDestroyed()
    {
        subscription?.Dispose();
        SetBlocked(false);
    }

    void SetBlocked(bool isBlocked)
    {
        var input = Get<IInputService>();
        foreach (var action in Actions)
        {
            if (isBlocked) input.BlockAction(action, GetType());
            else input.UnblockAction(action, GetType());
        }
        foreach (var blocked in Get<MapsBlockedByDialogs>().All)
        {
            if (isBlocked) input.BlockAllActionsOnMap(blocked.Map, GetType());
            else input.UnblockAllActionsOnMap(blocked.Map, GetType());
        }
    }
}
