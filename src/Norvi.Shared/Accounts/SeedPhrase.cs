namespace Norvi.shared.models;

/// <summary>Words that stand for an account, easier to write down than its identifier.</summary>
public class SeedPhrase
{
    public string[]? Phrases { get; set; }
}

/// <summary>Reply of "user/get_seed_phrase_from_token".</summary>
public class GetSeedPhrasesResponse : SeedPhrase
{
    public SeedPhraseErrorCode ErrorCode { get; set; }

    public enum SeedPhraseErrorCode
    {
        Success = 0,
        BadRequest = 1,
        NoSuchUser = 2,
        SystemException = 3,
    }
}

/// <summary>Finds an account by its words.</summary>
public class GetUserIdentifierFromSeedPhraseRequest : SeedPhrase;
