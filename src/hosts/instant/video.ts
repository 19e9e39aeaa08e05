/// <reference types="facebook-instant-games" />

/** A rewarded video of the Instant Games host; it is loaded, and then shown once. */
export type InstantVideo = Pick<FBInstant.AdInstance, 'loadAsync' | 'showAsync'>;

/** Rewarded videos of the Instant Games host. What it refuses rejects with a `code`. */
export const instantVideos = {
  areSupported: (): boolean => {
    const sdk = Reflect.get(globalThis, 'FBInstant') as typeof FBInstant | undefined;
    return sdk?.getSupportedAPIs()?.includes('getRewardedVideoAsync') ?? false;
  },
  make: (placement: string): Promise<InstantVideo> => FBInstant.getRewardedVideoAsync(placement),
};
