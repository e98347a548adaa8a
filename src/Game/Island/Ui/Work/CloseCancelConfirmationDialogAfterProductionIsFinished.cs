using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>Answers its dialog with "no" once there is nothing left to cancel.</summary>
sealed class CloseCancelConfirmationDialogAfterProductionIsFinished(Entity building) : Component, IUpdated
{
    public void Update(float delta)
    {
        if (!building.IsIn(BuildingState.Production)) ((View)Object).CompleteWithDefault();
    }
}
