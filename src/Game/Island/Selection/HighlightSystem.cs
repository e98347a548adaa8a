/*
 * Keeps two entities, the hovered and the selected one, and repaints a building only when it
 * enters or leaves one of these roles. Update passes each role to Show, which swaps the field and
 * has Light repaint both the old and the new holder.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>Lightens the building under the pointer, and draws a line around the selected one.</summary>
[RunsIn(SystemGroup.Reaction, Place.Last)]
sealed class HighlightSystem : GameSystem
{
    static readonly Appearance
        Hovered = Appearance.Plain with { Highlight = .12f },
        Selected = Appearance.Plain with { Highlight = .12f, Outline = Rgb.White };

    Vector2 pointer;
    Entity? hovered, selected;

    protected override void OnCreated() => Require<BuildingView>();

    /// <summary>Looks for another building only when the pointer has moved.</summary>
    protected override void Update(float delta)
    {
        var input = Get<IInputService>();
        if (pointer != input.PointerPosition)
        {
            pointer = input.PointerPosition;
            Show(ref hovered, input.IsPointerOverUi ? null : Get<IslandPicker>().At(pointer));
        }
        Show(ref selected, Get<IBuildingSelection>().Selected.Current);
    }

    void Show(ref Entity? shown, Entity? now)
    {
        if (shown == now) return;
        // The field must change before Light runs, since Light compares with it. When the pointer
        // goes from A to B, hovered is already B, so A turns plain and B light.
        var before = shown;
        shown = now;
        Light(before);
        Light(now);
    }

    void Light(Entity? lit)
    {
        // A building with the move tag keeps the appearance it has. For others selected wins over
        // hovered, so the outline stays under the pointer.
        if (lit is not { } building || building.Has<MoveSelectionTag>()) return;
        if (building.TryGet<BuildingView>(out var view))
            view.Appearance = building == selected ? Selected : building == hovered ? Hovered : Appearance.Plain;
    }
}
