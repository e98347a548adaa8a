/*
 * Shows the icon that the treat service picks, and a badge that follows a condition of its own.
 * The icon is asked for anew whenever the counters, a seen mark or the doghouse's unlock state
 * change, because the choice depends on all three.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>The sign over the doghouse: a treat, with a badge while a claim waits unseen.</summary>
sealed class LuckyTreatIndicatorIconHandler : UiNode
{
    readonly IconView icon = new(size: 72);
    readonly CountBadge badge;

    public LuckyTreatIndicatorIconHandler()
    {
        var sign = Add(new ReadySign(icon));
        (Width, Height) = (sign.Width, sign.Height);
        badge = Add(new CountBadge());
    }

    public void UpdateIndicator() => icon.Icon = Get<ILuckyTreatService>().GetIndicatorIconReference();

    protected override void OnEnabled()
    {
        var treats = Get<ILuckyTreatService>();
        Listen<PlayerActionCountersChangedEvent>(_ => UpdateIndicator());
        Listen<LuckyTreatClaimSeenStatusChangedEvent>(_ => UpdateIndicator());
        var hasNews = new HasAnyLuckyTreatClaimUnseenCondition(Stage.Events, treats);
        // The badge says that there is news, not how much: it shows 1 even if both kinds of treat
        // wait unseen.
        Watch(hasNews, isUnseen => badge.Count = isUnseen ? 1 : 0);
        Watch(Get<IFeatureUnlockService>().State(treats.DoghouseUnlockAsset.Id), _ => UpdateIndicator());
    }
}
