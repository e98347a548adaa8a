using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

/// <param name="Research">Null for a line that is coming soon.</param>
sealed record BoatyardResearchItemData(
    ResearchType? Research, string IconReference, int CurrentResearchLevel, bool IsSelected,
    Action<ResearchType> SelectedCallback)
{
    public bool IsComingSoon => Research is null;
}

sealed class BoatyardResearchItemView : ListCell<BoatyardResearchItemData>
{
    readonly IconView icon = new(size: 78);
    readonly Localizer level = new();
    readonly Card card;
    readonly Saturate saturate;

    public BoatyardResearchItemView()
    {
        (Width, Height) = (147, 147);
        card = new() { Padding = 9, Spacing = 0, Gather = Align.Center, Children = [icon, level] };
        saturate = card.Add(new Saturate(), isOn: false);
        Children = [new PressArea { Action = OnButtonClicked, Sound = "select", Children = [card] }];
    }

    protected override void Fill(BoatyardResearchItemData item)
    {
        icon.Icon = item.IconReference;
        card.IsChosen = item.IsSelected;
        saturate.IsOn = item.IsComingSoon;
        level.Shows = CreateText(
            "unlock.level", item.CurrentResearchLevel + BoatyardDialogBehaviour.ResearchLevelDisplayOffset);
    }

    void OnButtonClicked()
    {
        if (Item.Research is not { } research)
            Get<IFloatingTextService>().ShowText(this, CreateText("boatyard.comingSoon"));
        else if (!Item.IsSelected) Item.SelectedCallback(research);
    }
}
