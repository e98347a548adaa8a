/*
 * Adds the running buff events to the HUD as small icons with tooltips. An update event only makes
 * the handler report a change; the icons themselves are made in UpdateActiveBuffElementCount,
 * which asks the service for the active events.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Buffs;

/// <summary>One icon in the HUD's bar of bonuses for each running event that gives some.</summary>
sealed class BuffEventHudHandler : AHudBuffSourceHandler
{
    /// <summary>
    /// Builds the icons anew each time, so those of ended events vanish and the count returned
    /// matches what is shown.
    /// </summary>
    public override int UpdateActiveBuffElementCount()
    {
        DestroyChildren();
        foreach (var (run, bonuses) in Get<IBuffEventService>().FillListWithActiveBuffEvents())
            Add(new BuffEventHudElement(run, bonuses));
        return Children.Count;
    }

    protected override void OnEnabled() => Listen<BuffEventBuffsUpdatedEvent>(_ => RaiseActiveBuffsUpdated());
}

sealed class BuffEventHudElement : Panel
{
    public BuffEventHudElement(EventParam run, BuffEventType bonuses)
    {
        Style = Plates.Pill;
        Width = Height = AHudBuffSourceHandler.IconSize;
        Add(new IconView(bonuses.Icon, AHudBuffSourceHandler.IconSize * .72f));
        // Given as a function, so the end time and texts are read when the tooltip is made, not
        // when the icon is.
        Add(new TooltipController(() => new TooltipTitleDescTimer(run.EndTime,
            LocalizerParams.CreateText(bonuses.NameKey()), LocalizerParams.CreateText(bonuses.DescriptionKey()))));
    }
}
