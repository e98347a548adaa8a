/*
 * Pins down the bytes of messages, so that a change of field numbers or types is noticed. The
 * table pairs hex text with messages and is checked in both directions, writing and reading.
 * Further tests feed Wire.Read with input that the writer would not produce: unpacked lists,
 * unknown fields, broken bytes and messages that are too large. Bytes turns the spaced hex text
 * into what is read.
 */
using Google.Protobuf;

namespace Kestrel.Tidewood.Protocol.Tests;

public class EncodingTests
{
    /// <summary>
    /// A field starts with its number times 8 plus its wire type. In "08 05 12 00", 08 is field 1
    /// as a number, with the value 5, and 12 is field 2 as a record, of length 0. Larger numbers
    /// are split into groups of seven bits, the lowest first: AC 02 is 44 + 2 * 128 = 300.
    /// </summary>
    public static TheoryData<string, IMessage> Messages => new()
    {
        // Defaults are left out, a key of 0 and an empty record are not.
        { "", new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.AllowInvitation } },
        { "08 01", new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.DeclineInvitation } },
        {
            "08 65 10 01 1A 04 08 04 10 07",
            new ConstructBuildingRequest
            {
                BalancingId = 101, BuildingGroundId = 1, Grid = new() { PosX = 4, PosY = 7 }
            }
        },
        { "08 05 12 00", new MoveBuildingRequest { BuildingId = 5, Grid = new() } },
        { "10 01 18 01", new FinishQuestRequest { QuestType = QuestType.DailyQuest, Remove = true } },
        { "0A 05 12 03 52 65 78", new ChangeLuckyTreatDogNameResponse { Dog = new() { Name = "Rex" } } },
        { "08 E8 07 10 01 C0 3E 00", new Request { CommandId = 1000, SequenceNumber = 1, RequestKey = 0 } },

        // Negative numbers take ten bytes.
        { "10 F9 FF FF FF FF FF FF FF FF 01 18 01", new Response { SequenceNumber = -7, StatusCode = 1 } },
        { "18 A6 FF FF FF FF FF FF FF FF 01", new GridParam { RotationMode = GridRotationMode.Rotated } },
        { "08 FF FF FF FF FF FF FF FF FF 01", new SocialParam { Attitude = AttitudeType.Dislike } },
        { "08 FF FF FF FF FF FF FF FF 7F", new CloudServicesConfigRequest { Config = long.MaxValue } },

        // Lists of numbers are packed, zeros included.
        { "08 0C 12 02 07 00", new StyleBuildingRequest { BuildingId = 12, SkinId = { 7, 0 } } },
        { "1A 03 03 AC 02", new ConstructBuildingResponse { AddedBuffId = { 3, 300 } } },
        { "32 02 01 00", new GuildProjectContributionParam { WatchedAd = { true, false } } },

        // Fields with unusual numbers or names.
        {
            "0A 07 08 02 10 07 18 96 01",
            new CollectFishableResponse
            {
                FishingStorage = { new FishingStorageParam { Id = 2, FishableId = 7, Weight = 150 } }
            }
        },
        { "12 02 18 05", new ClaimAchievementResponse { Item = { new ItemParam { Amount = 5 } } } },
        { "98 06 05", new GuildProjectUpdateResponse { Timestamp = 5 } },
        { "18 3C", new UpdatePlayerScheduledOfferCheatRequest { Duration = 60 } },
    };

    /// <summary>
    /// Reading is checked as well as writing, since a field that is left out on both sides would go
    /// unnoticed if only a round trip were compared.
    /// </summary>
    [Theory, MemberData(nameof(Messages))]
    public void A_message_has_exactly_these_bytes(string hex, IMessage message)
    {
        Assert.Equal(Bytes(hex), message.ToByteString());
        Assert.Equal(message, Wire.Read(message.GetType(), Bytes(hex)));
    }

    /// <summary>
    /// Each element comes here with its own field mark, 10 01 and 10 02, instead of one block with
    /// a length. A reader has to take both forms.
    /// </summary>
    [Fact]
    public void A_list_of_numbers_may_come_unpacked() =>
        Assert.Equal([1, 2], Wire.Read<CompleteQuestTaskRequest>(Bytes("08 07 10 01 10 02")).TaskId);

    /// <summary>
    /// The bytes after 08 05 belong to a field with the number 200, which the message does not
    /// know. It has to keep them, so that writing it again gives the same bytes.
    /// </summary>
    [Fact]
    public void Fields_of_a_newer_version_are_passed_on()
    {
        var bytes = Bytes("08 05 C0 0C 01");

        var message = Wire.Read<FinishBuildingRequest>(bytes);

        Assert.Equal(5, message.BuildingId);
        Assert.Equal(bytes, message.ToByteString());
    }

    /// <summary>
    /// Each kind of damage has to end in the one exception that callers can expect, whatever the
    /// parser itself runs into. A length that is merely claimed must not lead to memory being
    /// reserved for it.
    /// </summary>
    [Theory]
    [InlineData("08 65 10 01 1A 04 08 04")] // cut off within a record
    [InlineData("08 FF")] // cut off within a number
    [InlineData("1A FF FF FF FF 07")] // longer than all memory
    [InlineData("1A 02 10")] // a record that is longer than its message
    [InlineData("7B 22 69 64 22 3A 31 7D")] // JSON
    [InlineData("00 00 00 00")]
    public void Anything_but_a_whole_message_is_refused(string hex) =>
        Assert.Throws<MalformedMessageException>(() => Wire.Read<ConstructBuildingRequest>(Bytes(hex)));

    [Fact]
    public void A_message_of_excessive_size_is_refused()
    {
        // The text alone takes MaxSize bytes, one for each letter, and its field mark and length
        // come on top, so the whole is just over the limit.
        var message = new SendChatMessageRequest { Message = new('a', Wire.MaxSize) };

        Assert.Throws<MalformedMessageException>(() => Wire.Read<SendChatMessageRequest>(message.ToByteString()));
    }

    /// <summary>
    /// The spaces only serve the reader and must go, as FromHexString accepts nothing but pairs of
    /// hex digits.
    /// </summary>
    static ByteString Bytes(string hex) => ByteString.CopyFrom(Convert.FromHexString(hex.Replace(" ", "")));
}
