/*
 * Puts a button on the HUD that opens the encyclopedia dialog, and keeps its badge in step with
 * the service by counting the new entries again at each update event.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>Opens the encyclopedia. Its badge counts the fish that the player hasn't read about yet.</summary>
public sealed class FishingEncyclopediaHudButton : HudButton
{
    readonly CountBadge badge = new();

    public FishingEncyclopediaHudButton() : base("encyclopedia", "encyclopedia.title")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new FishingEncyclopediaDialog { EntryPoint = "Hud" });
        Add(badge);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<FishingEncyclopediaUpdatedEvent>(_ => UpdateBadge());
        // The event only tells of later changes, so the present count is taken once here.
        UpdateBadge();
    }

    void UpdateBadge() =>
        badge.Count = Get<IFishingEncyclopediaService>().GetAllFishEncyclopediaData().Count(entry => entry.IsNew);
}
