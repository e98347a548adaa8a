/*
 * Shows one building category as a tab, with a badge that counts its new buildings. The
 * constructor picks icon and name by category; the count comes from the seen status service when
 * the tab is enabled and on each update event.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>One category of the build menu, with the number of its buildings that are new.</summary>
sealed class ConstructionTab : Tab
{
    readonly ConstructionTabData data;
    readonly CountBadge unseen = new();

    public ConstructionTab(ConstructionTabData data)
        : base(LookOf(data.Category).Icon, new Localizer(LookOf(data.Category).NameKey))
    {
        this.data = data;
        Add(new UiElementRegisterer(UiElementType.ConstructionTab) { Data = data });
        Add(unseen);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<BuildingSeenStatusUpdatedEvent>(_ => UpdateNotificationIndicator());
        UpdateNotificationIndicator();
    }

    void UpdateNotificationIndicator() =>
        unseen.Count = Get<IBuildingSeenStatusService>().GetAmountOfUnseenBuildings(data.Buildings);

    /// <summary>
    /// Static because the constructor needs it for the base arguments, before the instance can be
    /// used. A category not named here gets the decoration look.
    /// </summary>
    static (string Icon, string NameKey) LookOf(BuildingCategory category) => category switch
    {
        BuildingCategory.Homes => ("house", "build.homes"),
        BuildingCategory.Production => ("production", "build.production"),
        BuildingCategory.Town => ("town-hall", "build.town"),
        _ => ("decoration", "build.decoration"),
    };
}
