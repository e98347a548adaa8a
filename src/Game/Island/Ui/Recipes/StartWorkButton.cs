using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Data.Displays;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Starts a recipe whose costs are shown beside it.</summary>
sealed class StartWorkButton : CostButton
{
    /// <summary>Whether it spends an ingredient that one wouldn't want to lose by mistake.</summary>
    public bool IsRare { get; set; }

    protected override Gradient PayingColors => IsRare ? Palette.Green : Palette.Orange;
}
