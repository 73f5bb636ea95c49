import { settings } from '#/core/stage/settings';

/** The build stage and the main server addresses. */
export const branch = { stage: settings.stage, ...settings.branch };

export { local_ip } from '#/core/device/origin';

/** The GraphQL endpoint and its websocket. */
export const serverStage = async () => settings.serverStage;

/** The label of the stage badge; empty in production. */
export const versi_stage = settings.versi_stage;

/** The marketplace chat server. */
export const GET_GRAPH_PASRO_SERVER = async () => settings.GET_GRAPH_PASRO_SERVER;
