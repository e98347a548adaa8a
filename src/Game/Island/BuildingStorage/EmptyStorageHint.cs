/*
 * Tells the player why a building storage is empty. ExplainStorage picks the text from the
 * storage's research and the player's level when it is called, so it has to be called again after
 * either changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Lies over the slots of an empty shed, and says how things get into it, or from which level on.</summary>
sealed class EmptyStorageHint : Panel
{
    readonly Localizer text = new();

    public EmptyStorageHint()
    {
        Style = Plates.Card;
        Align = Align.Start;
        MaxWidth = 840;
        Margin = new(120, 60);
        Padding = new(36, 18);
        BlocksPointer = false;
        Children = [text];
    }

    public void ExplainStorage(BuildingStorageSettings storage)
    {
        // A missing research, or one without a minimum level, gives the general text. With a
        // minimum of 12, a player of level 11 reads the locked text with 12 in it; at level 12,
        // the general one.
        var research = Get<IBalancingDataService>().Current.Researches.Find(storage.ResearchToExpandStorage);
        text.Shows = research?.Requirements?.MinPlayerLevel is { } level && level > Get<IPlayerFacts>().Level
            ? LocalizerParams.CreateText("shed.locked", level)
            : LocalizerParams.CreateText("shed.empty");
    }
}
