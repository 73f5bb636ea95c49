import { settings } from '#/core/stage/settings';

export const BASE_API_PENJUALAN = () => settings.BASE_API_PENJUALAN;
export const BASE_API_PEMBELIAN = () => settings.BASE_API_PEMBELIAN;
export const BASE_API_DOKTER = () => settings.BASE_API_DOKTER;
export const BASE_API_KELVO = () => settings.BASE_API_KELVO;
export const BASE_API_SATUSEHAT = () => settings.BASE_API_SATUSEHAT;
export const EVENTBUS_SATUSEHAT = () => settings.EVENTBUS_SATUSEHAT;
export const BASE_API_BPJS_PCARE = () => settings.BASE_API_BPJS_PCARE;
export const BASE_URL_FOTO_PASRO = () => settings.BASE_URL_FOTO_PASRO;
export const GET_URL_PASIEN = settings.GET_URL_PASIEN;
export const GET_URL_BASE = settings.GET_URL_BASE;

/** The tenant that all private practices share. */
export const practiceTenant = settings.practiceTenant;

export const s3KORAConfig = () => settings.s3KORAConfig;
export const s3PELAConfig = () => settings.s3PELAConfig;
export const s3MartConfig = () => settings.s3MartConfig;
export const s3GambarObat = () => settings.s3GambarObat;

export const firebaseKORAConfig = () => settings.firebaseKORAConfig;
export const firebasePELAConfig = () => settings.firebasePELAConfig;
export const firebaseKORAUserAuth = () => settings.firebaseKORAUserAuth;

export const ONESIGNAL_APP_ID = () => settings.ONESIGNAL_APP_ID;
/** The patient app's pushes: trainers read them there. */
export const RAVIKA_GO_ONESIGNAL_APP_ID = () => settings.RAVIKA_GO_ONESIGNAL_APP_ID;
export const RAVIKA_GO_ONESIGNAL_API_KEY = () => settings.RAVIKA_GO_ONESIGNAL_API_KEY;
export const getXenditConfig = () => settings.getXenditConfig;
export const APIKEYGMAP = settings.APIKEYGMAP;
/** Keys of the services that follow parcels. */
export const { BITESHIP_KEY, APIKEY_RAJAONGKIR } = settings;

/** The public web site: where its pages and those of the web shop lie, the ending of the tenants' domains, and the support desk's e-mail address. */
export const site = settings.site;

/** The addresses of the outside services. */
export const outside = settings.outside;

/** Bases of the photos of patients and the marketplace, and of the back office's own. */
export const getPasienUrl = () => GET_URL_PASIEN;
export const getRavika = () => GET_URL_BASE;
