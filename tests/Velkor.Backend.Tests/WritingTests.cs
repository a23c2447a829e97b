using Velkor.Backend.Accounts;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Tests;

public sealed class WritingTests
{
    [Theory]
    [InlineData("  What a card! ", null)]
    [InlineData("I live in Scunthorpe.", null)]
    [InlineData("Der Barsch im Marsch", null)]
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
    public void Nobody_pushes_away_what_others_say(string text, string kept) => Assert.Equal(kept, Writing.Check(text, 30));
}
