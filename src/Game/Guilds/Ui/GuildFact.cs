using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>An icon and a few words about a guild, with what they mean in small letters above them.</summary>
class GuildFact : Row
{
    readonly IconView icon;
    readonly Localizer caption;
    readonly Localizer value = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, MaxLines = 1 };

    public GuildFact(string icon, string captionKey)
    {
        caption = new(captionKey) { Style = TextStyles.Note };
        Spacing = 12;
        AlignY = Align.Center;
        Children =
        [
            this.icon = new(icon, 51) { Active = icon != "" },
            new Column { Children = [caption, value] },
        ];
    }

    public LocalizerParams? Caption { get => caption.Shows; set => caption.Shows = value; }

    public string Icon { get => icon.Icon; set => icon.Icon = value; }

    public LocalizerParams? Shows { get => value.Shows; set => this.value.Shows = value; }
}

/// <summary>How many members a guild has, and how many it may have. A full one says so.</summary>
sealed class MemberCountFact() : GuildFact("friends", "guildDialog.members")
{
    public void Show(int count, int limit)
    {
        Caption = LocalizerParams.CreateText(count < limit ? "guildDialog.members" : "guildDialog.membersFull");
        Shows = LocalizerParams.CreateText("guildDialog.divider", count, limit);
    }
}

/// <summary>A level on a blue disc, at the lower right corner of a picture or an emblem.</summary>
sealed class LevelDisc : Panel
{
    readonly Localizer number = new() { MaxLines = 1 };

    public LevelDisc(float size)
    {
        Style = Plates.Pill with { Colors = Palette.Blue, Shadow = 3, Outline = 3 };
        BlocksPointer = false;
        Width = size;
        Height = size;
        Align = Align.End;
        Margin = new(0, 0, -size / 5, -size / 12);
        TextStyle = TextStyles.On(Palette.Blue, MathF.Max(24, size * .52f));
        Children = [number];
    }

    public int Level { set => number.Shows = value; }
}
