namespace Velkor.Stores;

/// <summary>Why something was not bought.</summary>
public enum FailReason
{
    None, Kelta_PurchasingUnavailable, Kelta_ExistingPurchasePending, Kelta_ProductUnavailable, Kelta_SignatureInvalid, Kelta_UserCancelled, Kelta_PaymentDeclined,
    Kelta_DuplicateTransaction, Kelta_TimedOut, Kelta_Unknown,
}
