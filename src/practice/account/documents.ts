import { graphql } from '#/core/server/graphql';

/** What the account tab tells of the practice: its patients and partners, and what the server calls the menus. */
export const mDashboardAkun = graphql(`
  mutation DashboardAkunDokter($input: String) {
    mDashboardAkunPasien(input: $input) {
      message
      status
      count
    }
    mDashboardAkunMitra(input: $input) {
      message
      status
      count
    }
    mDashboardAkunMenu(input: $input) {
      message
      status
      count
      data {
        mnnama
        mn_url
      }
    }
  }
`);
