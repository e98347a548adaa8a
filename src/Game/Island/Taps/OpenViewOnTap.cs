using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Shop;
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

    /// <summary>Is handed to the view instead of the tapped entity.</summary>
    public Entity? OverwritePayloadEntity { get; init; }

    /// <summary>Taps do nothing until this feature is unlocked.</summary>
    public Id<FeatureUnlockType>? FeatureIdRestriction { get; init; }

    /// <summary>Reported to shop tracking when the view opens, unless it is unknown.</summary>
    public ShopClickOption ShopClickOption { get; init; }

    internal bool IsOpen { get; set; }
}

sealed class OpenViewOnTapSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<OpenViewOnTap>());

    protected override void Update(float delta)
    {
        var flags = Get<ITidewoodGlobalsService>().ActiveFlags;
        if (flags != TidewoodFlag.None && !flags.HasFlag(TidewoodFlag.Visiting)) return;
        foreach (var entity in World.With<InteractableInput>().With<OpenViewOnTap>())
        {
            var view = entity.Get<OpenViewOnTap>();
            if (view.FeatureIdRestriction is { } feature && !Get<IFeatureUnlockService>().IsFeatureUnlocked(feature))
                continue;
            var isClosed = view.IsOpen || (entity.Has<BuildingState>() && !entity.IsIn(view.During));
            if (!isClosed) Guard.InBackground(() => OpenAsync(entity, view));
        }
    }

    async Task OpenAsync(Entity entity, OpenViewOnTap view)
    {
        if (view.ShopClickOption != ShopClickOption.Unknown)
            Get<IShopTrackingService>().ShopClicked(view.ShopClickOption);
        view.IsOpen = true;
        try
        {
            await view.OpenAsync(view.OverwritePayloadEntity ?? entity);
        }
        finally
        {
            view.IsOpen = false;
        }
    }
}
