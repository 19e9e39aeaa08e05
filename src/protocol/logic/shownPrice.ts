import type { ContentsOf } from '@/records';
import { TLV_TYPE } from './enums';
import type { TSOTLVUNIT } from './items';

/** The result of a request that names another price than the present one. */
export const OTHER_PRICE = 18;

/** Names at the end of a request the price that the player was shown. */
export const shownPrice = (price: number): ContentsOf<InstanceType<typeof TSOTLVUNIT>> => ({
  Value: [TLV_TYPE.EM_DOWN_TLV_RESERVE_FIELD, { Reserve0: price }],
});

/** The price that a request names; older games name none. */
export const priceIn = (units: readonly InstanceType<typeof TSOTLVUNIT>[]): number | undefined =>
  units.find(({ Type }) => Type.tvalue === TLV_TYPE.EM_DOWN_TLV_RESERVE_FIELD)?.Value.ReserveField.Reserve0
    .tvalue;
