/*
 * Lets the player pick a look for one building and put it on. OnCreated reads the worn skin and
 * the usable ones, and makes an entry for each. A press in the list changes only the selected
 * field; the building changes once the confirm button calls the skin service. The view completes
 * with true after a successful change.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Skins;

/// <summary>A building's own look and the skins that the player owns for it. Answers whether it was changed.</summary>
sealed class BuildingSkinSelectDialog(Entity building) : View<bool>
{
    readonly Button confirm = new()
    {
        Label = new Localizer("skinSelect.wear"), Colors = Palette.Green, MinWidth = 330, AlignX = Align.Center,
    };

    SkinSelectScrollerController list = null!;
    /// <summary>
    /// Null means the building's own look in both. The first stays as read on creation, the second
    /// follows the player's presses.
    /// </summary>
    SkinType? equipped, selected;

    IBuildingSkinsService Skins => Get<IBuildingSkinsService>();

    /// <summary>Why the chosen look can't be put on; null if it can.</summary>
    LocalizerParams? DisabledReason =>
        building.BusyReason() ?? (selected == equipped ? CreateText("skinSelect.alreadyEquipped") : null);

    protected override void OnCreated()
    {
        var type = building.Get<Building>().Type;
        var name = CreateText(Get<IBalancingDataService>().Current.NameKey(type));
        Skins.TryGetEquippedSkin(building.Get<Building>(), out equipped, out _);
        selected = equipped;
        List<SkinType> owned = [];
        Skins.FillWithUsableSkinsForBuilding(type, owned);
        // The own look comes first and the information entry last, so the list is never empty:
        // with three owned skins it has five entries.
        SkinSelectCellViewData[] entries =
        [
            new(type, null, name),
            .. owned.Select(skin => new SkinSelectCellViewData(type, skin, CreateText(skin.NameKey()))),
            SkinSelectCellViewData.InformationDisplay,
        ];
        list = new(entries, IsSkinSelected, OnSkinTogglePressed);
        confirm.ActionAsync = SetSkinAsync;
        confirm.Refused = () => Get<IFloatingTextService>().ShowText(confirm, DisabledReason!);
        Add(new DialogFrame
        {
            MinWidth = 870, Icon = "palette", Title = new Localizer("skinSelect.title", name),
            Children = [new Panel { Style = Plates.Tray, Children = [list] }, confirm],
        });
    }

    protected override void OnEnabled()
    {
        // Work on the building can begin or end while the dialog is open, which changes the reason
        // for refusing.
        Listen<BuildingStateChangeEvent>(_ => ConfirmButtonSetActive());
        ConfirmButtonSetActive();
    }

    bool IsSkinSelected(SkinType? skin) => skin == selected;

    void OnSkinTogglePressed(SkinType? skin)
    {
        selected = skin;
        list.Refresh();
        ConfirmButtonSetActive();
    }

    void ConfirmButtonSetActive() => confirm.IsAvailable = DisabledReason is null;

    async Task SetSkinAsync()
    {
        // A building that is gone answers false; when the service returns false, the dialog stays
        // open with the choice kept.
        if (!building.Exists) Complete(false);
        else if (await Skins.SetBuildingSkinAsync(building, selected)) Complete(true);
    }
}
