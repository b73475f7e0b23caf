namespace Starlume;

public sealed partial class GameConfigModel
{
    public bool cacheimgcross = true; // cache cross-promotion images
    public int rubyLessThanToshowOffser = 50; // read by the offer-wall check
    public List<string> nativead_android = ["YOUR_PLACEMENT_ID", "YOUR_PLACEMENT_ID", "YOUR_PLACEMENT_ID"]; // native ad placements
    public int videoAdsRewardRuby = 5; // used when the remote value is 0
    public int videoAdsRewardRubyLimitTime = 50;
    public int videoAdsRewardLife = 5;
    public int percentDiscount = 50; // discount percent read by the song discount service
    public int freeStorageForContinue = 500; // free storage in KB below which the storage notice shows
    public NativeAdConfig? crosspromotion; // in-house native ad
    public int REWARD_FIRST_TIME_LOGIN = 10; // reward of the first login
    public int secondsDiscountVippass = 86400; // length of the VIP pass discount
    public List<int>? iap_values;
    public List<int>? lives_exchange_values;
    public List<int>? lives_exchange_prices;
    public List<int>? lives_exchange_values_coin;
    public List<int> coins_exchange_values = [100, 1100, 15000]; // coin amounts of the exchange packages
    public int startingPriceToContinue = 5;
    public List<float> valueContinue = [0.8f, 0.8f, 0.8f, 0.8f];
    public int limmitReportQuestInOneSession = 1;
    public List<int> gachaKeyQuality = [1, 3, 8, 15];
}
