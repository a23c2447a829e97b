using System.Security.Cryptography;
using System.Text;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Worlds;

public class WorldTests
{
    /// <summary>People own these cards: an id must never come to mean another one, whatever is added to a world.</summary>
    [Theory]
    [InlineData("pellan", 40, "ae748353ed11a178")]
    [InlineData("zenquo", 10, "0a0104ac591f8902")]
    public void Cards_stay_what_they_are(string edition, int sets, string expected)
    {
        var cards = WorldCatalogue.Of(edition).Sets.OrderBy(set => set.Id).Take(sets).SelectMany(set => set.Variants).SelectMany(variant => variant.Cards)
            .Select(card => $"{card.Id} {card.Person.Name}, {card.Person.Club.Name}, {card.Set.Name}, {card.Parallel.Name}");
        Assert.Equal(expected, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', cards))))[..16]);
    }

    [Theory]
    [InlineData("pellan")]
    [InlineData("zenquo")]
    [InlineData("tolmar")]
    public void A_world_is_whole(string edition)
    {
        World world = WorldCatalogue.Of(edition);
        Assert.NotEmpty(world.Packs);
        Assert.Single(world.Cards.Select(card => card.Id.Length).Distinct());
        Assert.Equal(world.Cards.Count, world.Cards.Distinct().Count());
        Assert.All(world.Cards.GroupBy(card => card.Variant), cards => Assert.Equal(cards.Key.Cards.Count + (cards.Key.Award is null ? 0 : 1), cards.Count()));
        Assert.Equal(world.People.Count, world.People.Select(person => person.Name).Distinct().Count());
        Assert.All(world.People.GroupBy(person => person.Club), squad => Assert.Equal(squad.Count(), squad.Select(person => person.Number).Distinct().Count()));
        Assert.All(world.Sets.SelectMany(set => set.Variants), variant => Assert.Equal(Enumerable.Range(1, variant.Cards.Count), variant.Cards.Select(card => card.Number)));
        Assert.All(world.People.Where(person => person.DebutYear < 2026), person => Assert.NotEmpty(world.CareerOf(person).Seasons));
    }

    /// <summary>The app keeps pictures on disk under the last part of their address alone, whatever the folder and the edition.</summary>
    [Fact]
    public void No_two_things_share_a_picture_name()
    {
        var names = new[] { "pellan", "zenquo", "tolmar" }.Select(WorldCatalogue.Of).SelectMany(world =>
            world.Cards.Select(card => card.Image).Concat(world.Clubs.Select(club => club.Image)).Concat(world.Leagues.Select(league => league.ShortName))
                .Concat(world.Sets.Select(set => set.Image)).Concat(world.Packs.Select(pack => pack.Image)).Concat(world.Avatars.Select(avatar => avatar.Image)).Concat(world.Trophies.Select(trophy => trophy.Image)));
        Assert.Empty(names.GroupBy(name => name).Where(group => group.Count() > 1).Select(group => group.Key));
    }
}
