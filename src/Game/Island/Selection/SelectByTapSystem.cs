using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>
/// During a selection, any tap only ends that. The second half of a double click hits the same thing as the first, and
/// neither takes back the selection that this has made, nor selects what it has unveiled or emptied.
/// </summary>
abstract class SelectByTapSystem : GameSystem
{
    /// <summary>The last tap ended a selection, and a second click at once may select what it hit.</summary>
    bool mayGoOn;

    protected abstract bool IsActive { get; }

    /// <summary>What the tap selects if nothing is selected.</summary>
    protected abstract Entity? Tapped { get; }

    protected override void OnCreated() => Require<InteractableInput>();

    protected override void Update(float delta)
    {
        var isRepeated = Get<IInputService>().IsDoubleClick && !mayGoOn;
        mayGoOn = false;
        if (isRepeated || !IsActive) return;
        var selection = Get<IBuildingSelection>();
        if (World.With<InteractableObjectSelectedTag>().IsEmpty)
        {
            if (Tapped is { } tapped) selection.Select(tapped);
            return;
        }
        // The panel of the selected thing has just come up there, and is what the player means.
        if (Get<UiPointer>().Over?.FindAbove<BuildingHud>() is not null) return;
        mayGoOn = Tapped is not null;
        selection.UnselectBuildings();
    }
}
