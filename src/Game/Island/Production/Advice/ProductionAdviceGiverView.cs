/*
 * Builds what the player sees of an advice giver: the figure with its collider and zoom limit, and
 * the bubble above it. The view spawn system hangs a bubble without text, and the expand system
 * later hangs one with text. Figure and bubble each pop up with a scale tween when they are
 * enabled.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>An islander, a little larger than those who stroll about.</summary>
sealed class ProductionAdviceGiverView : SceneObject
{
    /// <summary>
    /// Also the height at which both bubbles are hung, so a change moves them along with the
    /// collider's top.
    /// </summary>
    public const float Height = 1.35f;
    const float Size = 1.5f;

    /// <summary>From farther away the tip couldn't be read.</summary>
    const float FarthestZoom = 52;

    public ProductionAdviceGiverView(string model)
    {
        var person = Add(new ModelObject { Key = model, Still = false, Running = false });
        Add(new PlayTweenAnimationOnEnable(() => Tween.Scale(person, Size, .4f, Ease.OutBack, from: 0)));
        // Centred at half its height, the box reaches from 0 up to 1.35. It belongs to the view
        // and not to the person, so the tween that grows the person from 0 doesn't shrink it.
        Add(new BoxCollider
        {
            Layer = IslandLayers.Interactable, Center = new(0, Height / 2, 0), Size = new(.7f, Height, .7f),
        });
        Add(new SceneObjectEntityLink { InteractablePriority = 1 });
        Add(new OverriddenZoomTargetRegisterer(FarthestZoom));
    }

    /// <summary>
    /// Used both to register the views and to refer to them, so the names can't drift apart.
    /// </summary>
    public static string TemplateFor(string model) => $"advice/{model}";
}

/// <summary>Closed, it shows only a light bulb.</summary>
sealed class ProductionAdviceGiverSpeechBubble : Column
{
    /// <summary>
    /// Without a text the bubble is the closed one. A text is only the end of a key: "windmill"
    /// looks up "advice.windmill".
    /// </summary>
    public ProductionAdviceGiverSpeechBubble(string? text = null)
    {
        var content = new Row { Spacing = 12, Children = [new IconView("light-bulb", 54)] };
        if (text is not null)
            content.Add(new Localizer($"advice.{text}") { MaxWidth = 450, Margin = new(0, 6, 12, 6) });
        // The sign's own scale follows the zoom, so only its inside pops up.
        var body = Add(new Column { Pivot = new(.5f, 1) });
        body.Add(new Panel
        {
            Style = new(Palette.Cream, 36), Padding = 12, BlocksPointer = false, Children = [content],
        });
        body.Add(new SignTip { Width = 30, Height = 21, AlignX = Align.Center, Margin = new(0, -3, 0, 0) });
        // The body scales about its pivot of (.5, 1), so the tip keeps its place while the panel
        // grows out of it.
        Add(new PlayTweenAnimationOnEnable(() => Tween.Scale(body, 1, .3f, Ease.OutBack, from: .3f)));
    }
}
