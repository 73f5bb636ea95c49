export const routes = {
  screenWebView: () => require('./WebPageHost').WebPageHost,
  screenSaveFileBase64: () => require('./SaveFileScreen').SaveFileScreen,
};
