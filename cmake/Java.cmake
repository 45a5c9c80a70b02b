# The Java kit that `javac` belongs to, whatever JAVA_HOME says.
find_program(JAVAC javac REQUIRED)
file(REAL_PATH ${JAVAC} javac_file)
cmake_path(GET javac_file PARENT_PATH java_home)
cmake_path(GET java_home PARENT_PATH java_home)
set(ENV{JAVA_HOME} ${java_home})
if(ANDROID)
    find_package(JNI REQUIRED) # The app's own machine runs there.
else()
    find_package(JNI REQUIRED COMPONENTS JVM)
endif()
find_package(Java 17 REQUIRED COMPONENTS Development)
include(UseJava)
set(CMAKE_JAVA_COMPILE_FLAGS --release 17 -Xlint:all -Werror)
