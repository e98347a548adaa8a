using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// An item to own or choose, laid out as a column: usually a <see cref="CardStage"/>, a name and a button.
/// </summary>
public class Card : Column
{
    public Card()
    {
        Padding = 18;
        Spacing = 9;
        BlocksPointer = true;
    }

    /// <summary>Grey, with a padlock on its stage.</summary>
    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            TextStyle = value ? TextStyles.Soft : null;
            foreach (var stage in All<CardStage>(inactiveToo: true)) stage.IsLocked = value;
            Repaint();
        }
    }

    /// <summary>Framed in orange.</summary>
    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, IsLocked ? Plates.LockedCard : IsChosen ? Plates.ChosenCard : Plates.Card);
}

/// <summary>Where a card shows its picture, in front of a piece of sky. Badges lie over the picture.</summary>
public sealed class CardStage : UiNode
{
    readonly IconView padlock = new("lock", 87) { Active = false };

    /// <param name="picture">An <see cref="IconView"/>, a <see cref="ModelView"/>, or anything else.</param>
    public CardStage(UiNode picture)
    {
        Height = 228;
        Padding = 9;
        Children = [picture, padlock];
    }

    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            padlock.Active = value;
            ((UiNode)Children[0]).Tint = value ? Tint.Grey : Tint.None;
            Repaint();
        }
    }

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, IsLocked ? Plates.LockedStage : Plates.Stage);
}
