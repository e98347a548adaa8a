/*
 * Leads from the tap on an advice giver to its speech. The tap sends the camera there and sets
 * IgnoreInteractionTag. When a camera arrival is reported, whoever has that tag gets the expand
 * tag, and the expand system then hangs the bubble with the text and starts the timer after which
 * the advice giver leaves.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>A tap brings the camera to the advice giver. When it has arrived, the speech bubble is to open.</summary>
sealed class ProductionAdviceGiverInteractableByTapSystem : ProductionAdviceGiverSystem
{
    Query Tapped => AdviceGivers.With<InteractableInput>();

    protected override void OnCreated()
    {
        Require(Tapped);
        // Any arrival counts: one whose focus was overtaken by another could neither be tapped again nor leave.
        Stage.Events.AddListener<CameraReachedTargetEvent>(_ =>
        {
            foreach (var focused in AdviceGivers.With<IgnoreInteractionTag>())
                focused.Set<ProductionAdviceGiverExpandSpeechBubbleTag>();
        });
    }

    protected override void Update(float delta)
    {
        var flags = Get<ITidewoodGlobalsService>().ActiveFlags;
        // Any active flag stops the tap below, but only Fishing tells the player why. First can be
        // unwrapped here because Require lets Update run only while somebody is tapped.
        if (flags.IsAnySet(TidewoodFlag.Fishing))
            Get<IFloatingTextService>().ShowText(
                Tapped.First!.Value.Get<InteractableInput>().Point, LocalizerParams.CreateText("casting.outOfEarshot"));
        if (flags != TidewoodFlag.None) return;
        foreach (var adviceGiver in Tapped)
        {
            var camera = Get<IGameCamera>();
            // Who stands nearer stays so, and finds the village where it was afterwards.
            var zoom = Math.Min(camera.Zoom, adviceGiver.Get<OverriddenZoomTarget>().Value);
            // If the target holds 52, a camera at 40 stays at 40 and one at 70 comes in to 52. The
            // value has to be stored before the focus call, which is given nothing but the entity.
            adviceGiver.Set(new OverriddenZoomTarget(zoom)).Set<IgnoreInteractionTag>();
            camera.FocusOverriddenZoomTarget(adviceGiver);
        }
    }
}

sealed class ProductionAdviceGiverSpeechBubbleExpandSystem : ProductionAdviceGiverSystem
{
    /// <summary>
    /// The first timer was removed when the advice giver appeared. StartTimer below sets TimerData
    /// again, which takes the entity out of this query, so it speaks only once.
    /// </summary>
    Query AboutToSpeak => AdviceGivers.With<ProductionAdviceGiverExpandSpeechBubbleTag>().Without<TimerData>();

    protected override void OnCreated() => Require(AboutToSpeak);

    protected override void Update(float delta)
    {
        foreach (var adviceGiver in AboutToSpeak)
        {
            var text = adviceGiver.Get<ProductionAdviceGiver>().Data.SpeechBubbleLocaKey;
            if (text == "") Log.Error<ProductionAdviceGiverSpeechBubbleExpandSystem>("Speech bubble loca key is null");
            else
                adviceGiver.HangSign(
                    new ProductionAdviceGiverSpeechBubble(text), ProductionAdviceGiverView.Height, isInFront: true);
            // Started even when there was no text to show. Otherwise the entity would match again
            // on the next update, log the error each time and never get the timer that lets it
            // leave.
            StartTimer(adviceGiver, Settings.ProductionAdviceGiverDespawnTimerSeconds);
        }
    }
}
