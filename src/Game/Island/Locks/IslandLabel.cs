/*
 * Builds the plate at a locked island, with its icon, its name and a hint at what opens it.
 * OnEnabled sets the name and subscribes to changes; each of them runs Show, which restyles the
 * plate and both texts by IsReady and takes the hint from WhatOpens. WhatOpens is static and gets
 * its services from the toolbox, so IslandUnlockSystem can give the same answer to a refused tap
 * without having a label.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>The name of a closed island and what opens it. It turns orange when a tap will do.</summary>
sealed class IslandLabel : Panel
{
    readonly BuildingGroundType ground;
    readonly Localizer name = new() { MaxLines = 1 }, hint = new() { MaxLines = 1 };

    public IslandLabel(BuildingGroundType ground)
    {
        this.ground = ground;
        BlocksPointer = false;
        Padding = new(18, 6, 33, 9);
        Add(new Row
        {
            Spacing = 12,
            Children = [new IconView(ground.Icon, 63), new Column { AlignY = Align.Center, Children = [name, hint] }],
        });
        Add(new UiElementRegisterer(UiElementType.LockedIslandIndicator));
    }

    /// <summary>
    /// A missing player level comes first, then readiness, then the plain hint. A guild's ground
    /// with too low a level gives "locks.guild.level" and the level wanted, a ready one of any kind
    /// "locks.ready", and an event's ground that isn't ready "locks.event".
    /// </summary>
    public static LocalizerParams WhatOpens(Toolbox tools, BuildingGroundType ground)
    {
        var feature = tools.Get<IBalancingDataService>().Current.FeatureUnlocks.Find(ground.UnlockFeatureId);
        var wanted = feature?.Requirements;
        // Without a feature or requirements the comparison is null > 0, which is false. So a true
        // result proves that there are requirements, which the "!" below relies on.
        var lacksLevel = wanted?.Check(tools.Get<IPlayerFacts>()).MissingPlayerLevels > 0;
        var kind = ground.IsGuildOwned ? "guild" : ground.RelatedEventId is null ? "island" : "event";
        return lacksLevel ? LocalizerParams.CreateText($"locks.{kind}.level", wanted!.MinPlayerLevel!.Value)
            : LocalizerParams.CreateText(IsReady(tools, ground) ? "locks.ready" : $"locks.{kind}");
    }

    protected override void OnEnabled()
    {
        name.Shows = LocalizerParams.CreateText(Get<IBalancingDataService>().Current.NameKey(ground));
        Listen<EventStartedEvent>(_ => Show());
        // The first Show of a ground with a feature is left to the watch; a ground without one has
        // nothing to watch and is shown directly.
        if (ground.UnlockFeatureId is { } feature) Watch(Get<IFeatureUnlockService>().State(feature), _ => Show());
        else Show();
    }

    /// <summary>
    /// The ground of an event is judged by the event's service alone, even if it names a feature. A
    /// ground with neither event nor feature is never ready.
    /// </summary>
    static bool IsReady(Toolbox tools, BuildingGroundType ground) => ground.RelatedEventId is null
        ? ground.UnlockFeatureId is { } feature && tools.Get<IFeatureUnlockService>().CanFeatureBeUnlocked(feature)
        : tools.Get<IMysteryIslandService>().IsIslandUnlockable(ground.Id);

    void Show()
    {
        var isReady = IsReady(Stage.Tools, ground);
        Style = isReady ? Plates.Pill with { Colors = Palette.Orange } : Plates.Pill;
        name.Style = Left(isReady ? TextStyles.On(Palette.Orange, 30) : TextStyles.Heading with { Size = 30 });
        hint.Style = Left(isReady ? TextStyles.On(Palette.Orange, 26) : TextStyles.Small with { Size = 26 });
        hint.Shows = WhatOpens(Stage.Tools, ground);

        static TextStyle Left(TextStyle style) => style with { Align = TextAlign.Left };
    }
}
