/*
 * Previews the choice made in ProfilePictureDialog and saves it. Setup stores the choice, draws
 * it, and has Show describe each part and tell whether it is owned; the button is available only
 * if both are. ConfirmAsync then sends the stored ids and announces the server's answer as
 * ProfilePictureUpdatedEvent, on which the dialog closes. Setup must therefore run before anything
 * can be confirmed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The selected picture in the selected frame, how each is earned, and the button that saves.</summary>
sealed class ProfilePicturePreviewPanel : Column
{
    readonly CustomizableProfilePicture picture = new(270);
    readonly ProfilePicturePreviewItem pictureItem = new(), frameItem = new();
    readonly Button confirm;
    /// <summary>
    /// What ConfirmAsync will send. The button starts inactive, so the zeros in here before the
    /// first Setup aren't sent.
    /// </summary>
    CustomizableProfilePictureData selected;

    public ProfilePicturePreviewPanel()
    {
        Spacing = 15;
        confirm = new()
        {
            Label = new Localizer("profile.wear"), Colors = Palette.Orange, MinWidth = 300, AlignX = Align.Center,
            Active = false, ActionAsync = ConfirmAsync, Refused = Refuse, Components = [Shortcut.MainButton()],
        };
        var stage = new Panel { Style = Plates.Stage, Grow = 1, Children = [picture] };
        Children = [stage, pictureItem, frameItem, confirm];
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    public void Setup(CustomizableProfilePictureData choice)
    {
        selected = choice;
        picture.Setup(new ProfilePictureData(ShouldUpdateOnEvent: true, choice));
        // Both calls stand apart from the && below, because each also fills its item. Joined into
        // one condition, a picture not owned would leave the frame's item out of date.
        var hasPicture = Show(
            pictureItem, InventoryGroupType.ProfilePictures, choice.ProfilePictureId, "profile.unknownPicture");
        var hasFrame = Show(frameItem, InventoryGroupType.ProfileFrames, choice.ProfileFrameId, "profile.unknownFrame");
        confirm.Active = true;
        // The button stays active even if a part is locked, so that a press can be answered by
        // Refuse with the reason.
        confirm.IsAvailable = hasPicture && hasFrame;
    }

    /// <summary>Answers whether the player owns the part.</summary>
    bool Show(ProfilePicturePreviewItem item, Id<InventoryGroupType> group, int resourceId, string fallbackKey)
    {
        var isOwned = Get<IPlayerInventoryService>().GetAmount(new InventoryItemData(group, resourceId)) >= 1;
        var resource = Design.Resources.Find(new(resourceId));
        // An id without a resource gets no name, and one without unlock requirements gets the
        // fallback text.
        item.Setup(
            isOwned, resource is null ? null : LocalizerParams.CreateText(resource.NameKey()),
            Design.GetProfilePictureResource(group, resourceId)?.GetUnlockRequirementsLocaParams()
                ?? LocalizerParams.CreateText(fallbackKey));
        return isOwned;
    }

    async Task ConfirmAsync()
    {
        // Fetched before the wait, so that sending the event doesn't depend on this panel still
        // being on the stage when the answer comes.
        var events = Stage.Events;
        var request = new ChangeProfileVisualRequest
        {
            ProfileFrameId = selected.ProfileFrameId, ProfilePictureId = selected.ProfilePictureId,
        };
        // Without an answer no event is sent, so the dialog stays open with the choice as it was.
        if (await Get<IPlayerRequests>().AskAsync(request, confirm) is not { } answer) return;
        // The event carries the visual from the answer, not the one asked for, so that the
        // pictures show what the server reports.
        if (answer.Visual is null) Log.Error<ProfilePicturePreviewPanel>("Visual information is null!");
        else events.SendEvent(new ProfilePictureUpdatedEvent(new(answer.Visual)));
    }

    void Refuse() =>
        Get<IFloatingTextService>().ShowText(confirm, LocalizerParams.CreateText("profile.mustBeUnlocked"));
}

/// <summary>A part's name and how it is earned, ticked if it is.</summary>
sealed class ProfilePicturePreviewItem : Panel
{
    readonly IconView mark = new(size: 48);
    readonly Localizer name =
        new() { Style = TextStyles.Heading with { Size = 29, Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer requirement = new() { Style = TextStyles.Small with { Align = TextAlign.Left }, MaxLines = 2 };

    public ProfilePicturePreviewItem()
    {
        Style = Plates.Tray with { Radius = 27 };
        Height = 117;
        Padding = new(18, 6);
        var texts = new Column { Grow = 1, AlignY = Align.Center, Children = [name, requirement] };
        Add(new Row { Spacing = 15, Children = [mark, texts] });
    }

    /// <summary>
    /// The flag only picks the mark; the requirement is shown for owned parts as well.
    /// </summary>
    public void Setup(bool isUnlocked, LocalizerParams? partName, LocalizerParams unlockText)
    {
        mark.Icon = isUnlocked ? "yes" : "no";
        name.Shows = partName;
        requirement.Shows = unlockText;
    }
}
