/*
 * Ties a tab to the id of one treat and gives it a badge, whose count a watched condition sets to
 * 1 while the treat's claim is unseen and to 0 otherwise.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;

/// <summary>The tab of a kind of treat, with a badge while its claim waits unseen.</summary>
sealed class LuckyTreatDialogTabToggle : Tab
{
    readonly CountBadge badge;

    public LuckyTreatDialogTabToggle(ResourceType treat, string labelKey) : base(treat.Icon, new Localizer(labelKey))
    {
        ResourceId = treat.Id;
        badge = Add(new CountBadge());
    }

    /// <summary>
    /// LuckyTreatDialog reads it from the selected tab to know whose claim to mark as seen.
    /// </summary>
    public Id<ResourceType> ResourceId { get; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var isUnseen = new HasLuckyTreatUnseenCondition(Stage.Events, Get<ILuckyTreatService>(), ResourceId);
        Watch(isUnseen, shows => badge.Count = shows ? 1 : 0);
    }
}
