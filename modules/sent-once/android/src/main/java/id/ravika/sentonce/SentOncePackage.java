package id.ravika.sentonce;

import android.app.Application;
import android.content.Context;
import com.facebook.react.modules.network.OkHttpClientProvider;
import expo.modules.core.interfaces.ApplicationLifecycleListener;
import expo.modules.core.interfaces.Package;
import java.util.Collections;
import java.util.List;
import java.util.concurrent.TimeUnit;
import okhttp3.ConnectionPool;
import okhttp3.OkHttpClient;
import okhttp3.Request;

/**
 * What a request carries goes out once. The phone's HTTP client would send it again by itself when a kept connection breaks
 * before the answer: the server would carry out the same sale or payout twice, and nobody here would know.
 */
public final class SentOncePackage implements Package {
  @Override
  public List<ApplicationLifecycleListener> createApplicationLifecycleListeners(Context context) {
    return Collections.singletonList(
        new ApplicationLifecycleListener() {
          @Override
          public void onCreate(Application application) {
            OkHttpClientProvider.setOkHttpClientFactory(SentOncePackage::client);
          }
        });
  }

  private static OkHttpClient client() {
    return OkHttpClientProvider.createClientBuilder()
        // many servers hang up after 5 seconds: on such a connection nothing would arrive
        .connectionPool(new ConnectionPool(5, 4, TimeUnit.SECONDS))
        .addInterceptor(
            chain -> {
              Request request = chain.request();
              if (request.body() == null) return chain.proceed(request);
              return chain.proceed(request.newBuilder().method(request.method(), new SentOnceBody(request.body())).build());
            })
        .build();
  }
}
