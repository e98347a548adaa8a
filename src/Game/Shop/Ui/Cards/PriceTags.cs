using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>A price or an amount that no longer holds. It is hidden while it has nothing to show.</summary>
public sealed class StrikeThroughLabel : UiNode
{
    readonly Localizer text = new() { Style = TextStyles.Body, MaxLines = 1, Margin = new(6, 0) };

    public StrikeThroughLabel()
    {
        Align = Align.Center;
        Active = false;
        Children =
        [
            text,
            new Panel
            {
                Style = Plates.Filling(Palette.Red), Height = 3, AlignY = Align.Center, BlocksPointer = false,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -.12f),
            },
        ];
    }

    public LocalizerParams? Shows
    {
        set
        {
            text.Shows = value;
            Active = value is not null;
        }
    }
}

/// <summary>A red sticker, a little askew, that praises an offer. It is hidden while it has nothing to show.</summary>
public sealed class BonusSticker : Panel
{
    readonly Localizer text = new() { Style = TextStyles.On(Palette.Red, 27), MaxLines = 1 };

    public BonusSticker()
    {
        Style = Plates.Alert;
        BlocksPointer = false;
        Active = false;
        Align = Align.Start;
        Height = 48;
        Padding = new(15, 0);
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -.14f);
        Children = [text];
    }

    public LocalizerParams? Shows
    {
        set
        {
            text.Shows = value;
            Active = value is not null;
        }
    }
}
