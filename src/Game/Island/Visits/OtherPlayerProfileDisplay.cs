/*
 * Shows the visited player's picture, name, level and likes, with a button to give a like. The
 * constructor lays out the parts once, and ShowPlayerInfo fills them from the visit service, which
 * holds the data. A like goes through the same service, after which only the likes are shown anew.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>Whom the player is visiting. A like shows how many others have given one.</summary>
sealed class OtherPlayerProfileDisplay : Panel
{
    readonly CustomizableProfilePicture picture = new(132);
    readonly PlayerProfileDialogButton openProfile;
    readonly Localizer name =
        new() { Style = TextStyles.Heading with { Size = 36, Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer level = new() { Style = TextStyles.Soft with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer likes = new() { Style = TextStyles.Number };
    readonly Button like = new() { Icon = "thumb-up", Colors = Palette.Green, Width = 96, Padding = new(0, 0, 0, 6) };
    readonly Caption likesContainer;

    public OtherPlayerProfileDisplay()
    {
        Style = Plates.Pill;
        Height = 111;
        Padding = new(0, 0, 21, 0);
        like.AlignY = Align.Center;
        // Set here because a field initializer can't refer to an instance method.
        like.ActionAsync = OnLikeButtonClickedAsync;
        likesContainer = new() { Icon = "heart", IconSize = 48, Label = likes };
        openProfile = new() { Margin = new(-9, -12, 0, -12), Children = [picture] };
        var texts = new Column { MinWidth = 180, MaxWidth = 285, AlignY = Align.Center, Children = [name, level] };
        Add(new Row { Spacing = 18, Children = [openProfile, texts, like, likesContainer] });
    }

    IVisitOtherPlayerService Visit => Get<IVisitOtherPlayerService>();

    protected override void OnEnabled()
    {
        Listen<OtherPlayerDataUpdatedEvent>(_ => ShowPlayerInfo());
        // The event only tells of later changes, so the first filling is done by hand.
        ShowPlayerInfo();
    }

    void ShowPlayerInfo()
    {
        ShowLikes();
        picture.Setup(Visit.CustomizableProfilePictureData);
        // With nobody visited, the service answers with -1 as the id, an empty name and level 0,
        // so no null check is needed here.
        openProfile.SetPlayerId(Visit.CurrentlyVisitedPlayerId);
        name.Shows = PlayerNames.ToText(Visit.OtherPlayerName);
        level.Shows = LocalizerParams.CreateText("visit.level", Visit.OtherPlayerLevel);
    }

    void ShowLikes()
    {
        var social = Visit.OtherPlayerSocialParam;
        // At most one of the two is in sight: a neutral attitude shows the button, any other the
        // count. Without social data both are hidden, and the old count may stay.
        likesContainer.Active = social is { Attitude: not AttitudeType.Neutral };
        like.Active = social is { Attitude: AttitudeType.Neutral };
        if (social is not null) likes.Shows = social.Likes;
    }

    async Task OnLikeButtonClickedAsync()
    {
        // This local is the running request and hides the button field of the same name.
        var like = Visit.LikeOtherPlayer(Visit.CurrentlyVisitedPlayerId, AttitudeType.Like);
        // The player may have left while the request ran, so a disabled display isn't touched, nor
        // is one whose request failed.
        if (!await Get<IPlayerRequests>().TryAsync(like) || !IsEnabled) return;
        ShowLikes();
        // Not awaited, so the click is done without waiting for the animation.
        _ = Tween.PunchScale(likesContainer, new(.35f), .5f);
    }
}
