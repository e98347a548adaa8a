/*
 * Shows a reward with its price and returns a task that ends with the player's choice. The
 * constructor lays out the frame; GetConfirmationResultAsync then writes title, price, question,
 * picture and amount into it and returns the view's Result. The overload for an item sets the
 * picture's item first and leaves the rest to the other.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// Cancelled stands first and so is the default value: a result left at its default doesn't read as
/// consent.
/// </summary>
public enum DialogProcessType { Cancelled, Completed }

/// <summary>Shows what one price buys, and asks whether to pay it. It pays nothing itself.</summary>
public sealed class SingleCostRewardConfirmationDialog : View<DialogProcessType>
{
    readonly Localizer title = new(), question = new();
    readonly ItemIcon picture = new(size: 180);
    readonly Localizer amount = new() { Style = TextStyles.On(Palette.Ink, 48), AlignY = Align.End, MaxLines = 1 };
    readonly CostButton pay = new() { Height = 90, MinWidth = 360, AlignX = Align.Center };

    public SingleCostRewardConfirmationDialog()
    {
        // A press just ends the dialog; whoever awaits the result has to act on Completed.
        pay.Action = () => Complete(DialogProcessType.Completed);
        var stage = new CardStage(new SunRays(258) { Align = Align.Center })
        {
            Width = 420, Height = 276, AlignX = Align.Center, Children = [picture, amount],
        };
        Add(new DialogFrame { MinWidth = 780, Title = title, Children = [stage, question, pay] });
    }

    /// <summary>Of the reward, for its tooltip.</summary>
    public InventoryTypes InventoryType { init => picture.InventoryType = value; }

    /// <summary>What paying is called.</summary>
    public string PayKey { get; init; } = "dialogs.buy";

    /// <summary>For a reward that is an item, which a tooltip explains.</summary>
    public Task<DialogProcessType> GetConfirmationResultAsync(
        ItemTransaction? costToShowOnButton, ItemTransaction rewardToShow, string rewardReference,
        LocalizerParams titleLocalizerParams)
    {
        picture.Item = rewardToShow.Item;
        // The amount is a number that converts to LocalizerParams, so this calls the overload
        // below and not itself.
        return GetConfirmationResultAsync(
            costToShowOnButton, rewardToShow.Amount, rewardReference, titleLocalizerParams);
    }

    /// <param name="costToShowOnButton">Null for what is free.</param>
    public Task<DialogProcessType> GetConfirmationResultAsync(
        ItemTransaction? costToShowOnButton, LocalizerParams rewardLocalizerParam, string rewardReference,
        LocalizerParams titleLocalizerParams)
    {
        title.Shows = titleLocalizerParams;
        // The pattern fails for null as well as for an amount of 0 or less, so a price of 0 counts
        // as free, too. A free reward gets a button without cost or text of its own, and the
        // question about taking instead of spending.
        var isFree = costToShowOnButton is not { Amount: > 0 };
        pay.Cost = isFree ? null : costToShowOnButton;
        pay.Text = isFree ? null : LocalizerParams.CreateText(PayKey);
        question.Shows = LocalizerParams.CreateText(isFree ? "dialogs.takeQuestion" : "dialogs.spendQuestion");
        picture.ShowIcon(rewardReference);
        amount.Shows = rewardLocalizerParam;
        return Result;
    }
}
