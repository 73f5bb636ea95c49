export const local_ip = window.location.hostname;

/** In a browser the development back office serves the app itself. */
export const backOfficeOrigin = () => window.location.origin;
