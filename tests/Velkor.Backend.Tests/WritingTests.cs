using Velkor.Backend.Accounts;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Tests;

public sealed class WritingTests
{
    [Theory]
    [InlineData("  What a card! ", null)]
    [InlineData("I live in Scunthorpe.", null)]
    [InlineData("Der Barsch im Marsch", null)]
    // an emoji is one letter to whoever types it
    [InlineData("👩‍👩‍👧👩‍👩‍👧👩‍👩‍👧👩‍👩‍👧👩‍👩‍👧", null)]
    [InlineData("You bitch!", ErrorCode.InappropriateText)]
    [InlineData("Du Arschloch!", ErrorCode.InappropriateText)]
    [InlineData("This text is longer than anybody has room for.", ErrorCode.TextTooLong)]
    public void Texts_are_refused_for_their_length_and_for_whole_words(string text, object? refused)
    {
        if (refused is null) Assert.Equal(text.Trim(), Writing.Check(text, 30));
        else Assert.Equal(refused, Assert.Throws<Refusal>(() => Writing.Check(text, 30)).Code);
    }

    [Theory]
    [InlineData("One\r\n two\n", "One\ntwo")]
    [InlineData("One\ttwo", "One two")]
    [InlineData("One\n\n\n\n\n\n\n\n\n\ntwo", "One\ntwo")]
    [InlineData("1\n2\n3\n4\n5\n6\n7\n8\n9\n10", "1\n2\n3\n4\n5\n6\n7\n8 9 10")]
    [InlineData("\0\u001b \u0085", "")]
    // signs without ink say nothing, alone or as a line
    [InlineData("\u200B\u2060 \u00AD\uFEFF", "")]
    [InlineData("\u2800\u3164\uFFA0\u115F\uFE0F\u034F", "")]
    [InlineData("\U000E0041\U000E0042", "")]
    [InlineData("One\n\u2800\n\u200D\ntwo", "One\ntwo")]
    // between others they have their meaning
    [InlineData("👩‍👩‍👧 ❤️ 🏴󠁧󠁢󠁳󠁣󠁴󠁿", "👩‍👩‍👧 ❤️ 🏴󠁧󠁢󠁳󠁣󠁴󠁿")]
    [InlineData("می‌خواهم", "می‌خواهم")]
    public void Nobody_pushes_away_what_others_say(string text, string kept) => Assert.Equal(kept, Writing.Check(text, 30));
}
