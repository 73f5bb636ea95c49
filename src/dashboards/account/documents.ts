import { graphql } from '#/core/server/graphql';

export const mMainMenuWhiteList = graphql(`
  mutation MainMenuWhiteList($t: String) {
    mainMenuWhiteList(t: $t) {
      status
    }
  }
`);

export const mutFollowerCount = graphql(`
  mutation FollowerCount($appid: String) {
    mutFollowerCount(appid: $appid) {
      status
      data {
        totalapotek
        totalklinik
      }
      saldoDompi
      saldoTikro
    }
  }
`);
