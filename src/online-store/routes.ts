import type { Screen } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as engagement } from '#/engagement/routes';

import type { ComplaintParams } from './ComplaintReview';
import type { DeliveryParams } from './courier/DeliveryDetailScreen';
import type { RecipientParams } from './courier/RecipientForm';
import type { DoctorParams } from './homecare/DoctorScheduleScreen';
import type { CareParams } from './homecare/HomeCareOrderDetail';
import type { ScheduleParams } from './homecare/ScheduleEditorScreen';
import type { ServicePickerParams } from './homecare/ServicePicker';
import type { OnlineOrdersParams } from './orders/OnlineOrdersScreen';
import type { OrderParams } from './orders/useOrder';
import type { ProofParams } from './PickupProofUpload';
import type { BookingParams, WaybillParams } from './tracking/screens';

const TransPasienStatus = (): Screen<{ pjnofaktur: string }> => require('./OrderStatusHistory').OrderStatusHistory;
export const menuLacakPengiriman = (): Screen<WaybillParams> => require('./tracking/screens').WaybillTrackingScreen;
export const menuLacakPengirimanBiteship = (): Screen<BookingParams> => require('./tracking/screens').BookingTrackingScreen;

export const routes = {
  menuTransPas: {
    menuTransPasien: (): Screen<OnlineOrdersParams> => require('./orders/OnlineOrdersScreen').OnlineOrdersScreen,
    menuTransPasienDetail: (): Screen<OrderParams> => require('./orders/OrderDetailScreen').OrderDetailScreen,
    TransPasienStatus,
    menuLacakPengirimanBiteship,
    menuLacakPengirimanWebView: webPage.screenWebView,
    menuLacakPengiriman,
    menuKomplainLihat: (): Screen<ComplaintParams> => require('./ComplaintReview').ComplaintReview,
    menuDetailHomeCare: (): Screen<CareParams> => require('./homecare/HomeCareOrderDetail').HomeCareOrderDetail,
    menuUploadBuktiSorvani: (): Screen<ProofParams> => require('./PickupProofUpload').PickupProofUpload,
  },
  menuAntar: {
    menuAntarList: () => require('./courier/DeliveryListScreen').DeliveryListScreen,
    menuAntarDetail: (): Screen<DeliveryParams> => require('./courier/DeliveryDetailScreen').DeliveryDetailScreen,
    menuChatDetail: engagement.menuChatDetail,
    menuLacakPengiriman,
  },
  menuAntarSimpan: (): Screen<RecipientParams> => require('./courier/RecipientForm').RecipientForm,
  menuHomeCare: {
    jadwalHomeCare: () => require('./homecare/DoctorsScreen').DoctorsScreen,
    detailJadwalHomeCare: (): Screen<DoctorParams> => require('./homecare/DoctorScheduleScreen').DoctorScheduleScreen,
    tambahUbahJadwalHomeCare: (): Screen<ScheduleParams> => require('./homecare/ScheduleEditorScreen').ScheduleEditorScreen,
    listLayanan: (): Screen<ServicePickerParams> => require('./homecare/ServicePicker').ServicePicker,
  },
  TransPasienStatus,
  menuPengaturanNotifikasiOrder: () => require('./AlertSettingsScreen').AlertSettingsScreen,
};
