using System.Numerics;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using SkiaSharp;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

/// <summary>A bubble: the player's own hang on the right.</summary>
sealed class ChatMessageCellView : ListCell<AChatEntryData>
{
    public const float MinCellViewWidth = 64, MinWidthShare = .3f, MinCellViewHeight = 50;

    public static readonly Edges TextPadding = new(24, 15, 24, 9);
    public static readonly Vector2 ProfileSize = new(240, 72), TimestampSize = new(90, 27);

    static readonly SKColor OwnColor = Palette.Sea.Bottom;
    static readonly TextStyle Left = TextStyles.Body with { Align = TextAlign.Left };

    readonly Panel bubble = new() { AlignY = Align.Start, BlocksPointer = false };
    readonly Pointer pointer = new();
    readonly CustomizableProfilePicture picture = new(63);
    readonly PlayerProfileDialogButton profile = new() { Height = ProfileSize.Y, AlignX = Align.Start };
    readonly Localizer author = new() { Style = Left with { Color = OwnColor }, MaxLines = 1 };
    readonly Localizer role = new() { Style = TextStyles.Small with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer text = new() { Grow = 1, AlignY = Align.Start };
    readonly Localizer timestamp = new() { Height = TimestampSize.Y, AlignX = Align.End, MaxLines = 1 };

    public ChatMessageCellView()
    {
        var names = new Column { Gather = Align.Center, Children = [author, role] };
        profile.Add(new Row { Spacing = 15, Margin = new(0, 0, 0, 6), Children = [picture, names] });
        Add(bubble).Add(pointer);
        bubble.Add(new Column { Padding = TextPadding, Children = [profile, text, timestamp] });
    }

    public static TextStyle TextStyleOf(bool isOwn) => isOwn ? Left with { Color = Palette.White } : Left;

    protected override void Fill(AChatEntryData item)
    {
        var entry = (ChatMessageEntryData)item;
        var (message, isOwn) = (entry.ChatMessageParam, entry.IsOwnMessage);
        var color = isOwn ? OwnColor : Palette.White;
        bubble.Style = new(color, 27) { Outline = 0, Shadow = 0 };
        (bubble.Width, bubble.Height) = (entry.HorizontalCellSize, entry.VerticalCellSize);
        bubble.AlignX = pointer.AlignX = isOwn ? Align.End : Align.Start;
        (pointer.Active, pointer.Color) = (entry.ShowSpeechBubblePointer, color);

        text.Style = TextStyleOf(isOwn);
        text.Shows = CreateUnlocalizedPlainText(message.Message);
        timestamp.Style = TextStyles.Small with { Color = isOwn ? Palette.Sea.Top : Palette.InkSoft };
        timestamp.Shows = CreateDate(message.CreationTime, DateTimeLocalizationType.TimeOnly);

        profile.Active = entry.ShowProfileInformation;
        profile.SetPlayerId(entry.ShowProfileInformation ? message.PlayerInfo?.PlayerId ?? 0 : 0);
        if (entry.ShowProfileInformation) ShowSender(message.PlayerInfo ?? new());
    }

    void ShowSender(ChatPlayerInfoParam sender)
    {
        picture.Setup(sender.Visual);
        author.Shows = PlayerNames.ToText(sender.PlayerName);
        var name = Get<IBalancingDataService>().Current.Guilds[0].GetGuildRole((GuildRoleEnum)sender.Role);
        role.Shows = name is null ? null : CreateText(name.NameKey);
    }

    /// <summary>A corner that reaches out from the foot of the bubble.</summary>
    sealed class Pointer : UiNode
    {
        public Pointer() => (Width, Height, AlignY, Margin) = (45, 27, Align.End, new(-12, 0));

        public SKColor Color { get; set => SetLook(ref field, value); }

        protected override Picture Look(int width, int height) => new Corner(width, height, Color, AlignX == Align.End);
    }

    sealed record Corner(int Width, int Height, SKColor Color, bool PointsRight) : Picture(Width, Height)
    {
        public override void Paint(Painter painter)
        {
            var box = painter.Box;
            var (tip, root) = PointsRight ? (box.Right, box.Left) : (box.Left, box.Right);
            using var shape = new SKPathBuilder();
            shape.MoveTo(tip, box.Bottom);
            shape.QuadTo(new(float.Lerp(tip, root, .27f), box.Bottom - 4), new(float.Lerp(tip, root, .27f), box.Top));
            shape.LineTo(root, box.Top);
            shape.LineTo(root, box.Bottom);
            shape.Close();
            using var paint = new SKPaint { Color = Color, IsAntialias = true };
            using var path = shape.Detach();
            painter.Canvas.DrawPath(path, paint);
        }
    }
}
