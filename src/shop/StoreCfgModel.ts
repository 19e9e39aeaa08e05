/** What is sold for money. A plain page has no payment service. */
export const StoreCfgModel = {
  /** Set the payment up, in the application and in the Instant Games host, or forget it. */
  checkVantryInit(): void {},
  checkVantryInitMini(_done: () => void, _alertOnFailure = true): void {},
  vantryUnInit(): void {},
  /** Asks what is given for advertisements. */
  initADData(): void {},
};
