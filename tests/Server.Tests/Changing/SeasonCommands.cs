using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.SeasonDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class SeasonCommands : ChangingCommands
{
    protected override DesignData Design => SeasonDesign.Game;

    protected override ChangingCommand[] Cases =>
    [
        new(Claim(0, 0))
        {
            Before = [TestDesign.Add(Pass, 1)],
            Refused =
            {
                { Claim(-1), InvalidData },
                { Claim(0, run: Run + 1000), InvalidEventId },
                { Claim(0, run: Run + 2000), EventIsNotRunning },
            },
        },
        new(new StartSeasonFestivalQuestsRequest { QuestType = QuestType.DailySeasonQuest })
        {
            Refused = { { new StartSeasonFestivalQuestsRequest { QuestId = 7 }, InvalidQuestId } },
        },
        new(new RefreshSeasonFestivalQuestsCheatRequest()),
    ];
}
