/*
 * Offers pictures and frames on two tabs and passes the choice on to the preview panel, whose
 * button saves it. ShowTabAsync fills the grid for the open tab, after asking the server once for
 * the present choice. The cells read the shared fields selected and component through IsSelected,
 * and report a press to Select, which updates the choice, the cells and the preview. The dialog
 * closes on ProfilePictureUpdatedEvent, which the panel sends once the server has answered with
 * the new visual.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Profile;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>Lets the player try pictures and frames, also those not yet earned, and wear two that are.</summary>
sealed class ProfilePictureDialog : View<bool>
{
    readonly RecyclingList<ProfilePictureResourceData> list;
    readonly ProfilePicturePreviewPanel preview = new() { Width = 450 };
    readonly Tabs tabs;

    /// <summary>Unknown until the server has told the player's present choice.</summary>
    CustomizableProfilePictureData selected = CustomizableProfilePictureData.Null;

    /// <summary>
    /// The part that the open tab offers. It decides which id of the choice is compared and
    /// changed.
    /// </summary>
    ProfilePictureComponentType component;

    public ProfilePictureDialog()
    {
        // The cells get the dialog's methods and not a copy of the choice, so that a refresh is
        // enough to move the mark.
        var cell = new CellTemplate<ProfilePictureResourceData>(() => new ProfilePictureCellView(IsSelected, Select));
        list = new() { Template = _ => cell, Lanes = 4, Padding = 18, Spacing = 15 };
        tabs = new(
            new Tab("person", new Localizer("profile.pictures")), new Tab("picture", new Localizer("profile.frames")))
        {
            Changed = _ => InBackground(ShowTabAsync),
        };
        var parts = new Column
        {
            Grow = 1, Spacing = 21, Children = [tabs, new Panel { Style = Plates.Tray, Grow = 1, Children = [list] }],
        };
        Add(new DialogFrame
        {
            Width = 1350, Height = 840, Icon = "paintbrush", Title = new Localizer("profile.choosePicture"),
            Children = [new Row { Grow = 1, Spacing = 30, Children = [parts, preview] }],
        });
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnEnabled() => Listen<ProfilePictureUpdatedEvent>(_ => CompleteWithDefault());

    async Task ShowTabAsync()
    {
        if (selected.ProfilePictureType == ProfilePictureType.Unknown)
        {
            var current = await RequestCurrentChoiceAsync();
            // The dialog may have been closed during the wait.
            if (IsDestroyed) return;
            // Checked again because another change of tab may have sent its own request meanwhile.
            // The first answer is kept, so that a later one can't undo what the player has
            // selected since.
            if (selected.ProfilePictureType == ProfilePictureType.Unknown) selected = current;
        }
        // Read after the wait, so that a run which started for one tab fills the tab that is open
        // by now.
        component = tabs.Open == 1 ? ProfilePictureComponentType.Frame : ProfilePictureComponentType.Icon;
        var group = component == ProfilePictureComponentType.Frame
            ? InventoryGroupType.ProfileFrames
            : InventoryGroupType.ProfilePictures;
        var parts = Design.GetProfilePictureResources(group).ToList();
        if (parts is [])
        {
            Log.Error<ProfilePictureDialog>(
                $"Could not find {nameof(ProfilePictureResource)}s for inventory group id {group.Value}");
            return;
        }
        // Locked parts are listed only while their event runs. False sorts before true and the
        // sort is stable, so owned parts come first and the order within each group is kept: owned
        // A, locked B, owned C become A, C, B.
        list.Items =
        [
            .. from part in parts
               let isUnlocked = Get<IPlayerInventoryService>().GetAmount(Design.Resources[part.Resource].Item) >= 1
               where isUnlocked || Get<IEventService>().IsRunning(part.RelatedEvent)
               orderby !isUnlocked
               select new ProfilePictureResourceData(isUnlocked, part.Resource.Value, component),
        ];
        // The old position belonged to the items that were just replaced.
        list.ScrollShare = 0;
        // The first call also activates the panel's button, which waits for a known choice.
        preview.Setup(selected);
    }

    async Task<CustomizableProfilePictureData> RequestCurrentChoiceAsync()
    {
        var profile = await Get<INetworkService>().SendNetworkMessageAsync(
            new PlayerProfileRequest { PlayerId = Get<IPlayerService>().PlayerId.Current }, isShared: true);
        var chosen = new CustomizableProfilePictureData(profile.Visual);
        var defaults = Design.Constants.DefaultProfile.GetDefault(ProfilePictureType.Player);
        // An id of 0 would match no cell, as those carry the ids of real resources. If the default
        // picture is 5, a stored 0 becomes 5, and cell 5 is marked as chosen.
        return chosen with
        {
            ProfileFrameId = chosen.ProfileFrameId != 0 ? chosen.ProfileFrameId : defaults.ProfileFrameId,
            ProfilePictureId = chosen.ProfilePictureId != 0 ? chosen.ProfilePictureId : defaults.ProfilePictureId,
        };
    }

    bool IsSelected(int resourceId) => selected.GetIdForComponent(component) == resourceId;

    void Select(int resourceId)
    {
        // Only one id changes, so a picture picked on one tab stays while frames are tried on the
        // other. Locked parts are accepted too; the panel is what keeps them from being saved.
        selected = component == ProfilePictureComponentType.Frame
            ? selected with { ProfileFrameId = resourceId }
            : selected with { ProfilePictureId = resourceId };
        list.Refresh();
        preview.Setup(selected);
    }
}

sealed record ProfilePictureResourceData(bool IsUnlocked, int ResourceId, ProfilePictureComponentType Component);

/// <summary>A picture without a frame, or a frame without a picture.</summary>
sealed class ProfilePictureCellView : ListCell<ProfilePictureResourceData>
{
    /// <summary>
    /// Asked on each Fill, so that the mark follows the dialog's present choice.
    /// </summary>
    readonly Func<int, bool> isSelected;
    readonly CustomizableProfilePicture picture = new(144);
    readonly IconView padlock = new("lock", 57) { Align = Align.End };
    readonly Panel card;

    public ProfilePictureCellView(Func<int, bool> isSelected, Action<int> select)
    {
        this.isSelected = isSelected;
        Height = 177;
        // The card lets the pointer through to the press area around it.
        card = new() { Padding = 9, BlocksPointer = false, Children = [picture, padlock] };
        // Item is read at the press, not here, so a reused cell selects what it shows at that
        // moment.
        Add(new PressArea { Action = () => select(Item.ResourceId), Children = [card] });
    }

    protected override void Fill(ProfilePictureResourceData item)
    {
        // The type must be Player, or nothing would be drawn. The other part keeps the id -1 and
        // is left out, whereas 0 would bring in the default picture or frame.
        var nothing = CustomizableProfilePictureData.Null with { ProfilePictureType = ProfilePictureType.Player };
        picture.Setup(item.Component == ProfilePictureComponentType.Frame
            ? nothing with { ProfileFrameId = item.ResourceId }
            : nothing with { ProfilePictureId = item.ResourceId });
        picture.Opacity = item.IsUnlocked ? 1 : .6f;
        padlock.Active = !item.IsUnlocked;
        // A locked part on trial keeps the plate of the chosen card, only in grey.
        var plate = isSelected(item.ResourceId) ? Plates.ChosenCard : Plates.Card;
        card.Style = item.IsUnlocked ? plate : plate with { Colors = Palette.Grey };
    }
}
