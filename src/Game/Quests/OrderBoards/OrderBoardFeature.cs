using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Residents, ships and planes ask for goods and pay for them.</summary>
sealed class OrderBoardFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoOrderBoards());
}
