using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Lies over the slots of an empty shed, and says how things get into it.</summary>
sealed class EmptyStorageHint : Panel
{
    public EmptyStorageHint()
    {
        Style = Plates.Card;
        Align = Align.Start;
        MaxWidth = 840;
        Margin = new(120, 60);
        Padding = new(36, 18);
        BlocksPointer = false;
        Children = [new Localizer("shed.empty")];
    }
}
