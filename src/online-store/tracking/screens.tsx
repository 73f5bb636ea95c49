import type { ScreenProps } from '#/core/navigation/types';

import { askBooking, askWaybill } from './services';
import { ShipmentScreen } from './ShipmentScreen';

type Text = string | null;

export type WaybillParams = { data: { pjnoresi?: Text; kurir?: Text } };

/** Follows a parcel by its waybill. */
export const WaybillTrackingScreen = ({ navigation, route: { params } }: ScreenProps<WaybillParams>) => (
  <ShipmentScreen
    navigation={navigation}
    waiting="No. Resi yang anda inputkan masih menunggu update dari kurir, silakan tunggu beberapa saat lagi."
    ask={() => askWaybill(params?.data?.pjnoresi ?? '', params?.data?.kurir)}
  />
);

export type BookingParams = { data: { pjidorderkurir?: Text } };

/** Follows a parcel whose courier was booked by the shipping service. */
export const BookingTrackingScreen = ({ navigation, route: { params } }: ScreenProps<BookingParams>) => (
  <ShipmentScreen
    navigation={navigation}
    waiting="Silakan tunggu beberapa saat lagi."
    ask={() => askBooking(params?.data?.pjidorderkurir ?? '')}
  />
);
