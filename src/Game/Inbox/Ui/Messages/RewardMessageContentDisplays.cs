/*
 * Ties message types to the shared reward layout by passing a factory for the message to the base
 * constructor. The first five classes add nothing to that base. The last three override Show to
 * fill in texts from the message body, and the voucher display also places its own field above the
 * rewards.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

// These say the texts of their type above the reward block.

sealed class RewardMessageContentDisplay()
    : ARewardMessageContentDisplay<RewardInboxMessage>(RewardInboxMessage.CreateRewardMessage);

sealed class GameIntroMessageContentDisplay()
    : ARewardMessageContentDisplay<GameIntroMessage>(GameIntroMessage.CreateReadMessage);

sealed class SeasonFestivalEndMessageContentDisplay()
    : ARewardMessageContentDisplay<SeasonFestivalEndMessage>(SeasonFestivalEndMessage.CreateReadMessage);

sealed class CommunityPageFreeGiftContentDisplay()
    : ARewardMessageContentDisplay<CommunityPageFreeGiftMessage>(CommunityPageFreeGiftMessage.CreatedReadMessage);

sealed class OfferwallMessageContentDisplay()
    : ARewardMessageContentDisplay<OfferwallMessage>(OfferwallMessage.CreateReadMessage);

// These add something of the message's body.

sealed class CompensationMessageContentDisplay()
    : ARewardMessageContentDisplay<CompensationMessage>(CompensationMessage.CreateReadMessage)
{
    protected override void Show(CompensationMessage message)
    {
        // The heading depends on both the read title and the body's compensation type, whereas the
        // description needs only the body.
        var title = CompensationMessage.GetReadTitle(message.Title);
        Title.Shows = CompensationTypeConfig.Heading(title, message.Body.CompensationType);
        Description.Shows = CompensationTypeConfig.Description(message.Body);
    }
}

sealed class HelpFulfillOrderMessageContentDisplay()
    : ARewardMessageContentDisplay<HelpFulfillOrderMessage>(HelpFulfillOrderMessage.CreateReadMessage)
{
    /// <summary>
    /// Replaces only the description, naming the player from the body; this override leaves the
    /// title alone.
    /// </summary>
    protected override void Show(HelpFulfillOrderMessage message) => Description.Shows = LocalizerParams.CreateText(
        "letters.help.text", PlayerNames.ToText(message.Body.PlayerName));
}

sealed class VoucherMessageContentDisplay : ARewardMessageContentDisplay<VoucherMessage>
{
    /// <summary>
    /// Created once and placed by the constructor; Show only changes its text.
    /// </summary>
    readonly Localizer code = new() { Style = TextStyles.Number with { Size = 38 } };

    public VoucherMessageContentDisplay() : base(VoucherMessage.CreateReadMessage) => AddAboveRewards(
        new Panel { Style = Plates.Field, AlignX = Align.Center, Padding = new(45, 12), Children = [code] });

    /// <summary>
    /// The code goes in as plain text, because it is a value to be shown as it stands and not a key
    /// to look up.
    /// </summary>
    protected override void Show(VoucherMessage message) =>
        code.Shows = LocalizerParams.CreateUnlocalizedPlainText(message.Body.VoucherCode);
}
