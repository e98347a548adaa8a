using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>Opens the encyclopedia. Its badge counts the fish that the player hasn't read about yet.</summary>
public sealed class FishingEncyclopediaHudButton : HudButton
{
    readonly CountBadge badge = new();

    public FishingEncyclopediaHudButton() : base("encyclopedia", "encyclopedia.button")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new FishingEncyclopediaDialog());
        Add(badge);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<FishingEncyclopediaUpdatedEvent>(_ => UpdateBadge());
        UpdateBadge();
    }

    void UpdateBadge() =>
        badge.Count = Get<IFishingEncyclopediaService>().GetAllFishEncyclopediaData().Count(entry => entry.IsNew);
}
