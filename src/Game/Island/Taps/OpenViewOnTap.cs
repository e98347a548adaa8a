using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>
/// What a tap opens: <c>entity.Set(new OpenViewOnTap(board =&gt; views.AskAsync(new MarketDialog(board))))</c>. The
/// entity is deaf until that has ended, and can't be selected.
/// </summary>
public sealed record OpenViewOnTap(Func<Entity, Task> OpenAsync)
{
    /// <summary>A building can only be entered while it does one of these.</summary>
    public BuildingState During { get; init; } = BuildingState.Idle | BuildingState.Production;

    internal bool IsOpen { get; set; }
}

sealed class OpenViewOnTapSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<OpenViewOnTap>());

    protected override void Update(float delta)
    {
        if (Get<ITidewoodGlobalsService>().ActiveFlags is not (TidewoodFlag.None or TidewoodFlag.Visiting)) return;
        foreach (var entity in World.With<InteractableInput>().With<OpenViewOnTap>())
        {
            var view = entity.Get<OpenViewOnTap>();
            var isClosed = view.IsOpen || (entity.Has<BuildingState>() && !entity.IsIn(view.During));
            if (!isClosed) Guard.InBackground(() => OpenAsync(entity, view));
        }
    }

    static async Task OpenAsync(Entity entity, OpenViewOnTap view)
    {
        view.IsOpen = true;
        try
        {
            await view.OpenAsync(entity);
        }
        finally
        {
            view.IsOpen = false;
        }
    }
}
